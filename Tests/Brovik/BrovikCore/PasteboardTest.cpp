/*
 * Checks the clipboard, sharing, pixel reading and cursor helpers on real Qt widgets. Sharing is
 * observed through the clipboard, and cursor areas through mouse moves sent to the view by hand.
 * The clipboard and the stack of pushed cursors belong to the whole application, so the cursor
 * test pops what it pushed.
 */
#include "BrovikCore/Desktop/Pasteboard.h"
#include "BrovikCore/Drawing/Snapshot.h"
#include "BrovikCore/Input/Pointer.h"

#include <QApplication>
#include <QMouseEvent>
#include <QWidget>
#include <gmock/gmock.h>

using namespace BrovikKit;

namespace {

TEST(Pasteboard, givesBackTextOnly)
{
    Pasteboard::writeString("word");
    EXPECT_EQ(Pasteboard::readString(), "word");
    // An image replaces the text, so a later read finds no string instead of the old "word".
    Pasteboard::writeObject(QImage(2, 2, QImage::Format_RGB32));
    EXPECT_EQ(Pasteboard::readString(), std::nullopt);
}

TEST(Sharing, copiesAnAddressWholeAndAFileAsItsPathWhereThereIsNoWindow)
{
    QWidget view;
    for (const auto& [url, copied] : {std::pair("https://example.org/a?b=c", "https://example.org/a?b=c"),
             std::pair("file:///tmp/a%20b.txt", "/tmp/a b.txt")}) {
        Sharing::shareURL(QUrl(url), view);
        EXPECT_EQ(Pasteboard::readString(), copied);
    }
}

TEST(Snapshot, tellsTheColourAtAPoint)
{
    QWidget view;
    // The comma operator sets the width to 0 before the snapshot is taken: a view without area
    // yields none.
    EXPECT_FALSE(Pixels::Snapshot::of((view.resize(0, 10), view)));
    view.resize(10, 3);
    QWidget half(&view);
    half.setGeometry(0, 0, 5, 3);
    half.setAutoFillBackground(true);
    half.setPalette(QPalette(Qt::black, QColor(51, 102, 255)));
    const auto snapshot = Pixels::Snapshot::of(view);
    ASSERT_TRUE(snapshot);
    // The view of 10 by 3 points becomes 20 by 6 pixels of four bytes, so this counts on two
    // pixels per point.
    EXPECT_EQ(snapshot->bytes().size(), 20u * 6 * 4);
    using RGB = Pixels::Snapshot::RGB;
    // The point 4.9 still lies in the half that ends at 5, and 51/255 and 102/255 give 0.2 and
    // 0.4.
    EXPECT_EQ(snapshot->rgb({4.9, 2.9}), (RGB{0.2, 0.4, 1}));
    EXPECT_EQ(snapshot->rgb({5, 0}), (RGB{0, 0, 0})) << "nothing is drawn there";
    // The right edge is outside, and -0.1 must not be cut to 0 and land in the first column.
    EXPECT_EQ(snapshot->rgb({10, 0}), std::nullopt);
    EXPECT_EQ(snapshot->rgb({-0.1, 0}), std::nullopt);
    // The distance is the largest difference of one channel: of 0.05, 0.4 and 0.1 it is 0.4.
    EXPECT_DOUBLE_EQ((RGB{0.2, 0.5, 0.9}.distance({0.25, 0.1, 0.8})), 0.4);
}

TEST(Pointer, changesItsShapeOverPartsOfAView)
{
    using enum Pointer::Cursor;
    QWidget view;
    view.resize(100, 100);
    view.show();
    Pointer::addCursorRect(view, iBeam, {0, 0, 50, 50});
    // Both areas cover 40 to 50, and at (45, 45) the one added later wins.
    Pointer::addCursorRect(view, pointingHand, {40, 40, 50, 50});
    const std::pair<QPoint, Qt::CursorShape> places[]{
        {{10, 10}, Qt::IBeamCursor}, {{45, 45}, Qt::PointingHandCursor}, {{95, 95}, Qt::ArrowCursor}};
    for (const auto& [place, shape] : places) {
        QMouseEvent move(QEvent::MouseMove, place, view.mapToGlobal(place), Qt::NoButton, Qt::NoButton, Qt::NoModifier);
        QApplication::sendEvent(&view, &move);
        EXPECT_EQ(view.cursor().shape(), shape);
    }

    Pointer::push(resizeUpDown);
    Pointer::push(arrow);
    Pointer::pop();
    EXPECT_THAT(Pointer::pushed(), testing::ElementsAre(resizeUpDown));
    EXPECT_EQ(QGuiApplication::overrideCursor()->shape(), Qt::SplitVCursor);
    Pointer::pop();
    // One pop more than there were pushes: an empty stack has to bear it.
    Pointer::pop();
    EXPECT_EQ(QGuiApplication::overrideCursor(), nullptr);
}

}
