/*
 * Goes through tables of states for two small value types and compares the words, symbols and
 * flags that a window would show for them. Nothing is drawn or exported here: a row is a state
 * with its expected answers. The rows at the edges, such as no slides or exactly one device, hold
 * the special cases.
 */
#include "OrvaneHost/PDFExportStatus.h"
#include "OrvaneHost/RemoteIndicator.h"

#include <gtest/gtest.h>

using namespace Orvane;

TEST(PDFExportStatus, tellsHowFarItIs)
{
    using Status = PDFExportStatus;
    // `Drawing` holds the slides done and their total, and the message names the one in work: 51
    // of 68 reads "slide 52", with 51 / 68 = 0.75. When all are done the number stays at 68. A
    // total of 0 gives no fraction, as there is nothing to divide by.
    const struct {
        Status status;
        std::optional<QString> message;
        std::optional<double> fraction;
        bool isBusy;
    } cases[]{
        {{}, {}, {}, false},
        {{Status::Drawing{0, 68}}, "Drawing slide 1 of 68", 0.0, true},
        {{Status::Drawing{51, 68}}, "Drawing slide 52 of 68", 0.75, true},
        {{Status::Drawing{68, 68}}, "Drawing slide 68 of 68", 1.0, true},
        {{Status::Drawing{0, 0}}, "Drawing slide 0 of 0", {}, true},
        {{Status::Composing{}}, "Laying out the pages", {}, true},
        {{Status::Saved{"/talks/Orvane slides.pdf"}}, "Saved Orvane slides.pdf", {}, false},
        {{Status::Failed{"the disk is full"}}, "Could not make the PDF: the disk is full", {}, false},
    };
    for (const auto& [status, message, fraction, isBusy] : cases) {
        // Names the row in a failure's message; the idle state has no text of its own.
        SCOPED_TRACE(message.value_or("idle").toStdString());
        EXPECT_EQ(status.message(), message);
        EXPECT_EQ(status.fraction(), fraction);
        EXPECT_EQ(status.isBusy(), isBusy);
    }
}

TEST(RemoteIndicator, saysWhatThePresenterHasToKnow)
{
    using Remote = RemoteIndicator;
    // Only the states that ask something of the speaker need attention: a code to type in, or a
    // remote that is off. The number of devices is left out for exactly one, but not for none.
    const struct {
        Remote remote;
        const char* text;
        const char* symbol;
        bool needsAttention;
    } cases[]{
        {{}, "", "", false},
        {{Remote::Waiting{"0417"}}, "Remote: waiting for a phone or watch. Code 0417",
            "iphone.radiowaves.left.and.right", true},
        {{Remote::Paired{0}}, "Remote: 0 paired", "iphone.radiowaves.left.and.right", false},
        {{Remote::Paired{1}}, "Remote: paired", "iphone.radiowaves.left.and.right", false},
        {{Remote::Paired{2}}, "Remote: 2 paired", "iphone.radiowaves.left.and.right", false},
        {{Remote::Off{"Bluetooth is off"}}, "Remote off: Bluetooth is off", "iphone.slash", true},
    };
    for (const auto& [remote, text, symbol, needsAttention] : cases) {
        EXPECT_EQ(remote.text(), text);
        EXPECT_EQ(remote.symbolName(), symbol) << text;
        EXPECT_EQ(remote.needsAttention(), needsAttention) << text;
    }
}
