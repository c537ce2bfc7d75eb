/*
 * Puts the cost of a drawing case into words. The route of a case decides its rating and the
 * reason for it, while advice hangs on the case's id. Narration::make looks up a station on the
 * line and joins its general summary, the explanation of the chosen form and what told says about
 * this case there. Cases and stations are matched by their ids, so a changed id changes which text
 * is found.
 */
#include "OrvaneModel/Factory/Case.h"

#include "Core/Fatal.h"
#include "OrvaneModel/Factory/FrameBudget.h"

#include <QLocale>
#include <cmath>

namespace Orvane::FactoryModel {

// A pass in every frame outweighs the rest and is tested first. A case that also rasterizes a path
// is still bad, not just one to watch.
Rating Case::rating() const
{
    if (route.bay == Bay::everyFrame)
        return Rating::bad;
    const bool needsCare = route.appEachFrame || route.rasterizesPath || route.bay == Bay::firstFrameThenCached;
    return needsCare ? Rating::watch : Rating::good;
}

// Tests the same conditions as rating(), and has to keep doing so, or the reason would contradict
// the rating. Only the first that holds is named: with app work in every frame and a path to
// rasterize, the text speaks of the app work.
QString Case::ratingReason() const
{
    if (route.bay == Bay::everyFrame)
        return "an offscreen pass in every frame";
    if (route.appEachFrame)
        return "your code runs in every frame";
    if (route.rasterizesPath)
        return "a path is rasterized once, on the CPU, and the cost grows with its segments";
    if (route.bay == Bay::firstFrameThenCached)
        return "one offscreen pass, then reused";
    return "no pass beyond the composite";
}

// Chosen by id and not by route, so a new case gets no advice until its id is added here, however
// poor its rating.
std::optional<QString> Case::advice() const
{
    if (id == "shadow-no-path")
        return "Give the layer a shadow path. Then its shape is known, and the shadow is blurred once and kept: see "
               "\"A shadow with a shadow path\".";
    if (id == "rounded-clip")
        return "Use a picture whose corners are already rounded, or leave out masksToBounds when nothing reaches "
               "beyond the corners. This is a reading of the sources.";
    if (id == "mask")
        return "Put the mask into the picture or the drawing, so that no live layer is masked in every frame. This is "
               "a reading of the sources.";
    if (id == "group-opacity")
        return "When the layers do not overlap, set the opacity on each of them. SwiftUI does so by itself unless "
               "there is a compositing group. This was measured.";
    if (id == "blur")
        return "Blur once and keep the result as a picture, or blur a smaller area. This is a reading of the sources.";
    return {};
}

// Meant for ids that are known to exist: an unknown one ends in a fatal error instead of an empty
// result. The id is compared letter for letter.
const Case& Case::withID(const char* id)
{
    for (const Case& each : all()) {
        if (each.id == id)
            return each;
    }
    Platform::fatal(QString("there is no factory case ") + id);
}

QString Narration::sentence(const QString& text)
{
    // The first character is read below, so there has to be one.
    if (text.isEmpty())
        return text;
    // Turns "it is drawn once" into "It is drawn once." and adds no second full stop.
    return text[0].toUpper() + text.mid(1) + (text.endsWith('.') ? "" : ".");
}

QString Narration::number(double value)
{
    // Rounds to one decimal place and drops a needless zero: 16.667 becomes "16.7", and 8.0
    // becomes "8".
    return QString::number(std::round(value * 10) / 10, 'f', QLocale::FloatingPointShortest);
}

namespace {

QString hallName(Hall hall)
{
    // Each hall returns from its own case. Without a default, a compiler can point out a hall that
    // is added later; the empty text at the end is for values outside the enumeration.
    switch (hall) {
    case Hall::app:
        return "your app";
    case Hall::renderServer:
        return "the render server, a separate process";
    case Hall::display:
        return "the display";
    }
    return {};
}

QString offscreenPass(const Case& subject)
{
    switch (subject.route.bay) {
    case Bay::none:
        return "Not needed here. This case goes straight into the frame.";
    case Bay::everyFrame:
        // The rating in front is always the bad one, because rating() gives it to this bay before
        // looking at anything else.
        return label(subject.rating()) + ": " + subject.renderCost;
    case Bay::firstFrameThenCached:
        return subject.renderCost;
    }
    return {};
}

/// What a station means for a case.
QString told(const Case& subject, const Station& station, const QString& code)
{
    using ID = Line::ID;
    // One test for each station that has something to say about the case; the first match returns.
    // Most answers depend on the route, so that a station with no work for this case says so.
    const Route& route = subject.route;
    const QString& id = station.id;
    if (id == ID::declare)
        return "You wrote: " + code;
    if (id == ID::handleEvents)
        return route.appEachFrame
            ? "Your app stays busy: this step, the layout and the commit run again in every frame."
            : "Something has changed: a touch, a timer, new data. Your app decides which layers to update, and then it "
              "is done until the next change.";
    // The only station text that looks at the id of the case, since the route is not asked about
    // padding.
    if (id == ID::layout)
        return subject.id == "padding" ? "This is where padding happens: the content gets a smaller frame. Nothing is "
                                         "drawn for it, so it costs no pass."
                                       : "Every layer gets its size and its place, parents before children.";
    if (id == ID::display)
        return route.makesBitmap
            ? "The drawing code runs now. Core Graphics fills a bitmap, on the CPU, once and not in every frame."
            : "Your code draws nothing for this case. The part passes by.";
    // Whether there is a picture to decode is read from the stops that the route makes in the app.
    if (id == ID::prepare)
        return std::count(route.appStops.begin(), route.appStops.end(), ID::prepare)
            ? "The picture is decoded and converted, so that the GPU can use it."
            : "There is no picture to decode. The part passes by.";
    if (id == ID::commit)
        return "The tree goes to the render server, a separate process. Your app is done, and the render server does "
               "the rest, in every frame.";
    if (id == ID::walkTree)
        return "The render server walks through the tree from back to front and makes a plan. It does so in every "
               "frame, and nothing is drawn yet.";
    if (id == ID::rasterizePath)
        return route.rasterizesPath ? "The path is turned into pixels, on the CPU, once, when its final size is known. "
                                      "The sources do not settle whether this runs in your app or in the render server."
                                    : "This case has no path. The part passes by.";
    if (id == ID::offscreenPass)
        return offscreenPass(subject);
    // Both other bays count here, the cached one too: its result is copied in although the pass is
    // not repeated.
    if (id == ID::compositeLayers)
        return QString("The GPU draws every step of the plan into the final picture. ")
            + (route.bay == Bay::none ? "No offscreen pass came before this."
                                      : "What was drawn offscreen is copied in here.");
    if (id == ID::showFrame)
        return QString("Shown at the next VSYNC: %1 ms for a frame at 60 Hz, %2 ms at 120 Hz. A frame that is not "
                       "ready is dropped, and the old picture stays on the screen.")
            .arg(Narration::number(FrameBudget::at60Hz.milliseconds()),
                Narration::number(FrameBudget::at120Hz.milliseconds()));
    // A station without a test above falls back to its general summary.
    return station.summary;
}

}

Narration Narration::make(const Case& subject, const std::optional<QString>& stationID, Form form, const Line& line)
{
    // A case may have no declarations, and front() of an empty list is undefined. The code is then
    // an empty text.
    const QString code = subject.declarations.empty() ? QString() : subject.declarations.front().code;
    const Station* station = stationID ? line.station(*stationID) : nullptr;
    // Reached without a station id, and also with one that the line does not know: both give the
    // start, before anything has run.
    if (!station)
        return {"Start: you write instructions",
            {"Nothing has run yet. It always begins with your code: a declaration in SwiftUI, UIKit or AppKit.",
                explanation(form), "This case begins with: " + code}};
    // An open station names no processor, even though its field holds a value.
    const QString processor
        = station->status == Status::open ? "processor not stated by the sources" : label(station->processor);
    // The heading joins title, processor and hall. The text goes from the general to the
    // particular: the station, the form, then this case.
    return {station->title + " · " + processor + " · " + hallName(station->hall),
        {sentence(station->summary), explanation(form), told(subject, *station, code)}};
}

}
