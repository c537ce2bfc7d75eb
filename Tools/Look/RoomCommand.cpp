/*
 * Paints the room off screen as a single picture, as a sheet of several, or as frames whose time
 * is taken. roomCommand picks one of these by the first word and passes on the rest. Time in the
 * room moves only through wait, so the order of waiting, focusing and painting decides what a
 * picture shows.
 */
#include "FrameTimes.h"
#include "Sheet.h"
#include "SlideArguments.h"
#include "VireruzuDaduRuvodu/OffScreenRoom.h"

#include <cstdio>

using namespace VireruzuDaduRuvodu;

namespace {

constexpr CGSize stageSize{1600, 900};
constexpr double usualAge = 30; // the air has filled with dust by then
constexpr double usualFocusTime = 3;

// Turns a word into a case of the enum. An unknown word throws an error that lists the names that
// would have done.
template <Platform::NamedCases Enum> Enum named(const QString& name)
{
    if (const auto value = Platform::fromRawValue<Enum>(name))
        return *value;
    QStringList names;
    for (const Enum value : Platform::allCases<Enum>())
        names.append(Platform::rawValue(value));
    throw UsageError("\"" + name + "\" is none of " + names.join(", "));
}

PortraitStyle portraitOf(const SlideArguments& read)
{
    const QString name = read.text("portrait");
    return name.isEmpty() ? PortraitStyle::fineline : named<PortraitStyle>(name);
}

/// `where` is a point of the stage, whatever the size of the picture.
void tap(Scene& scene, const QString& where)
{
    // Splitting gives at least one part, so first and last can be read before the count is
    // checked. For "800" both read the same part and parse well; the count of parts is what turns
    // it down.
    const QStringList parts = where.split(',');
    bool isX = false;
    bool isY = false;
    const CGPoint point{parts.first().toDouble(&isX), parts.last().toDouble(&isY)};
    if (parts.size() != 2 || !isX || !isY)
        throw UsageError("a point is written like 800,450");
    // The point is given in the layer above the world and has to be converted to the root layer,
    // which tap expects.
    const auto focused = scene.tap(scene.world()->superlayer()->convertTo(point, scene.rootLayer().get()));
    std::puts(focused ? qPrintable(Platform::rawValue(*focused)) : "nothing");
}

void still(const QStringList& arguments)
{
    const SlideArguments read(arguments, {"focus", "after", "at", "tap", "portrait", "size", "scale"}, 1, 1);
    const CGSize size = read.size(stageSize);
    OffScreenRoom room(size, read.scale(size), portraitOf(read));
    // The room ages before anything is focused, so that the move to a piece starts in the air of
    // that age.
    room.wait(read.number("at", usualAge));
    if (const QString id = read.text("focus"); !id.isEmpty())
        room.scene().focus(named<Item::ID>(id));
    if (const QString where = read.text("tap"); !where.isEmpty())
        tap(room.scene(), where);
    // Without "after", a focused piece gets 3 seconds for the move to end. If a tap met nothing,
    // no time passes.
    room.wait(read.number("after", room.scene().focused() ? usualFocusTime : 0));
    savePicture(room.picture().pixels(), read.words()[0]);
}

void sheet(const QStringList& arguments)
{
    const SlideArguments read(arguments, {"focus", "moments", "after", "at", "portrait", "size"}, 1, 1);
    const QString id = read.text("focus");
    const CGSize size = read.size({848, 477});
    OffScreenRoom room(size, 1, portraitOf(read));
    room.wait(read.number("at", usualAge));
    // Waits for a further span, counted from the last picture and not from the focus.
    const auto pictureAfter = [&](double seconds) {
        room.wait(seconds);
        return room.picture();
    };
    std::vector<Picture> pictures;
    if (id.isEmpty()) {
        // Without a name, every piece gets its picture. The same room is used throughout, so each
        // move starts from the piece before and the room grows older from picture to picture.
        for (const Piece& piece : room.scene().pieces()) {
            room.scene().focus(piece.id);
            pictures.push_back({Platform::rawValue(piece.id), pictureAfter(read.number("after", usualFocusTime))});
        }
    } else {
        room.scene().focus(named<Item::ID>(id));
        const QString moments = read.text("moments");
        pictures = picturesOfMoments(moments.isEmpty() ? "0.1,0.3,0.6,1,1.5,3" : moments, pictureAfter);
    }
    saveSheet(pictures, size, read.words()[0]);
}

void frames(const QStringList& arguments)
{
    const CGSize size = SlideArguments(arguments, {"size"}, 0, 0).size({1920, 1080});
    OffScreenRoom room(size, 1);
    FrameTimes times(size);
    // Moves the room on by a sixtieth of a second before each frame. That step is not measured;
    // the painting and the copy are.
    const auto play = [&](const char* series, int count) {
        for (int i = 0; i < count; ++i) {
            room.wait(1 / 60.0);
            times.take(series, [&](QImage& target) { room.paint(target); });
        }
    };
    room.wait(usualAge);
    play("rest", 120);
    // The series go on over all four pieces: "move" gets 4 x 40 = 160 frames and "zoomed" 4 x 30 =
    // 120. The wait between them lets a move end, so that no moving frame counts as zoomed.
    for (const Item::ID id : {Item::ID::screens, Item::ID::tv, Item::ID::oracle, Item::ID::windowSeaward}) {
        room.scene().focus(id);
        play("move", 40);
        room.wait(usualFocusTime);
        play("zoomed", 30);
    }
    for (const char* series : {"rest", "move", "zoomed"})
        times.print(series);
}

}

void roomCommand(const QStringList& arguments)
{
    const std::pair<const char*, void (*)(const QStringList&)> commands[]{
        {"still", still}, {"sheet", sheet}, {"frames", frames}};
    for (const auto& [name, run] : commands) {
        // Without any words, value gives an empty string, which matches no name and leads to the
        // error below.
        if (arguments.value(0) == name)
            return run(arguments.mid(1));
    }
    throw UsageError("\"room\" goes on with still, sheet or frames");
}
