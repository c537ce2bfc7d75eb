/*
 * Builds the chapter on curves as a plain list: the entry slide for Period::curves, then nine
 * slides in the order of the talk. The first six tell why Display PostScript gave way to PDF and
 * Quartz, and the last three turn to Core Graphics itself. The ids tie the slides to their texts
 * in curvesNotes().
 */
#include "OrvaneModel/Talk/Chapters.h"

namespace Orvane {

// The order is that of the story and not of the years: "bill" carries 1996–1998 and comes before
// "pdf" with 1993–2001. Don't sort by year, because "pdf" is the answer to the problem that "bill"
// sets, and "pdf-page99" then asks why it was not PostScript.
std::vector<Slide> Talk::curves()
{
    // Two subtitles repeat counts that are kept elsewhere. "Seven differences" has to agree with
    // QuickDrawToQuartz::rows(), and "four ways across" with QuickDrawToQuartz::ways(), from which
    // the notes take their captions; an eighth row would not change the subtitle by itself.
    // Designated initialisers must follow the order in which Slide declares its fields, so theme
    // stands between image and demo, and a field left out keeps its default.
    return {
        chapterEntry(Period::curves),
        {
            .id = "bill",
            .kicker = "Problem two",
            .title = "The best drawing language has to be licensed from Adobe.",
            .subtitle = "NeXT draws its whole screen with it.",
            .year = "1996–1998",
            .image = {{"sp-nextstep33.png", "NeXTSTEP 3.3"}},
            .demo = PictureCardsDemo{{
                {"Display PostScript", "The language that draws NeXT's screen. It belongs to Adobe."},
                {"1996, then 1998", "Apple buys NeXT. Then Adobe stops developing Display PostScript."},
            }},
        },
        {
            .id = "pdf",
            .kicker = "Problem two",
            .title = "PDF is open to anyone.",
            .subtitle = "The same curves, without the licence.",
            .year = "1993–2001",
            .image = {{"sp-acrobat10.png", "Acrobat Exchange 1.0, 1993"}},
            .theme = Theme::light,
            .demo = PictureCardsDemo{{
                {"1993: Adobe publishes PDF", "Anyone may write a program that reads or writes it."},
                {"2001: Mac OS X ships", "It draws the way PDF does. Apple calls this Quartz."},
            }},
        },
        {
            .id = "pdf-page99",
            .kicker = "Problem two",
            .title = "Why PDF, and not PostScript?",
            .subtitle = "Try turning to page 99.",
            .demo = PlainDemo::pdfVersusPostScript,
        },
        {
            .id = "pdf-black-box",
            .kicker = "Problem two",
            .title = "PDF inside, whatever goes in or out.",
            .subtitle = "Based on Apple's own picture of Core Graphics, May 2000.",
            .year = "2000",
            .demo = PlainDemo::pdfBlackBox,
        },
        {
            .id = "quartz-parts",
            .kicker = "Problem two",
            .title = "Quartz is two things, one on the other.",
            .subtitle = "One draws. The other manages the screen.",
            .demo = PlainDemo::quartzParts,
        },
        {
            .id = "why-not-pay",
            .kicker = "Problem two",
            .title = "Why not pay for the old one?",
            .subtitle = "Two answers were given. Neither comes from the person who decided.",
            .year = "1999–2000",
            .demo = PlainDemo::whyNotPay,
        },
        {
            .id = "qd-vs-cg",
            .kicker = "Core Graphics",
            .title = "What changed from QuickDraw to Quartz.",
            .subtitle = "Seven differences, side by side.",
            .demo = PlainDemo::quickDrawVsQuartz,
        },
        {
            .id = "qd-rewrite",
            .kicker = "Core Graphics",
            .title = "How much did you have to rewrite?",
            .subtitle = "There were four ways across.",
            .demo = PlainDemo::waysAcross,
        },
        {
            .id = "cg",
            .kicker = "Core Graphics",
            .title = "Paths, gradients, shadows, clipping, blending.",
            .subtitle = "Six drawings, redrawn for every frame.",
            .demo = PlainDemo::graphicsGallery,
        },
    };
}

}
