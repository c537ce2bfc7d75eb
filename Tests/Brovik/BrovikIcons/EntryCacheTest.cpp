/*
 * Checks that the icon cache draws a key once while it holds it, stays within its capacity and
 * gives right pictures to several threads, and that the icon widget asks it for the right key. The
 * count of pictures drawn is the main witness: it tells a picture that was kept from one that was
 * drawn anew. The widget's key follows its palette, entry and size.
 */
#include "BrovikIcons/EntryCache.h"

#include "BrovikIcons/Drawing.h"
#include "BrovikIcons/EntryIcon.h"

#include <gmock/gmock.h>
#include <thread>

using namespace BrovikKit::Icons;

static EntryCache::Key key(const Entry& entry, int pixels = 16)
{
    return {entry, Look::golden, false, pixels};
}

// With room for two, the third key empties the cache before it is stored, so one picture is left.
// Asking for the first key again then has to draw: a, b, c and a make 4.
TEST(EntryCache, forgetsAllWhenItIsFull)
{
    EntryCache cache(2);
    const EntryCache::Key a = key(File::Kind::source), b = key(Language::Kind::c), c = key(FolderEntry{});
    EXPECT_EQ(cache.imageForKey(a), cache.imageForKey(a));
    EXPECT_EQ(cache.drawn(), 1);
    cache.imageForKey(b);
    cache.imageForKey(c);
    EXPECT_EQ(cache.count(), 1);
    cache.imageForKey(a);
    EXPECT_EQ(cache.drawn(), 4);
}

// A picture that fails to draw is neither stored nor counted as drawn, so the next request for it
// starts afresh.
TEST(EntryCache, keepsNothingThatCannotBeDrawn)
{
    EntryCache cache(0);
    for (const int pixels : {-5, 0, 1'000'000})
        EXPECT_FALSE(cache.imageForKey(key(FolderEntry{}, pixels)));
    EXPECT_EQ(cache.count(), 0);
    EXPECT_EQ(cache.drawn(), 0);
}

TEST(EntryCache, takesWholePixels)
{
    const struct {
        // 16 points at scale 1.5 make 24 pixels. A scale below 1 counts as 1, and a side of 0
        // still gives one pixel. NaN and sizes far too large end as 0, which yields no picture.
        double side, scale;
        int pixels;
    } sizes[]{{16, 1.5, 24}, {16, 0.5, 16}, {0, 2, 1}, {20, 1.1, 22}, {NAN, 1, 0}, {1e12, 2, 0}};
    for (const auto& [side, scale, pixels] : sizes)
        EXPECT_EQ(EntryCache::Key::make(FolderEntry{}, true, false, LookChoice::glossyNight, side, scale),
            (EntryCache::Key{FolderEntry{}, Look::night, false, pixels}));
}

TEST(EntryCache, servesManyThreadsAtOnce)
{
    EntryCache cache(5); // less than is asked for, so that it is emptied again and again
    std::vector<std::pair<EntryCache::Key, QImage>> expected;
    for (const Language::Kind kind : {Language::Kind::c, Language::Kind::python, Language::Kind::rust}) {
        for (const Entry& entry : {Entry(kind), Entry(File::Kind::view), Entry(FolderEntry{})}) {
            // The size differs between languages, so the file and folder entries make new keys in
            // each round: nine keys in all for five places.
            const int pixels = 16 + int(kind);
            expected.emplace_back(
                key(entry, pixels), render(entry, LookScheme::of(Look::golden, false), pixels).pixels());
        }
    }
    std::atomic<int> wrong = 0;
    std::vector<std::jthread> threads;
    for (int i = 0; i < 8; ++i) {
        // The index is captured by value because the loop goes on changing it. Each thread starts
        // at another key, so that they ask for different pictures at the same time; the list of
        // expected pictures is only read.
        threads.emplace_back([&, i] {
            for (std::size_t k = 0; k < 10 * expected.size(); ++k) {
                const auto& [key, picture] = expected[(k + i) % expected.size()];
                wrong += cache.imageForKey(key).pixels() != picture;
            }
        });
    }
    // Destroying a jthread joins it, so the counts below are read after the last lookup.
    threads.clear();
    EXPECT_EQ(wrong, 0);
    EXPECT_LE(cache.count(), 5);
}

TEST(EntryIcon, isDarkWhereItsViewIs)
{
    // Declared before the icon, the panel outlives it.
    QWidget panel;
    const EntryIcon icon(FolderEntry{}, {Look::golden, Look::night}, EntryCache::shared(), &panel);
    EXPECT_EQ(icon.cacheKey().look, Look::golden);
    panel.setPalette(Qt::black);
    EXPECT_EQ(icon.cacheKey().look, Look::night);
}

TEST(EntryIcon, showsItsEntryStretchedToItsSize)
{
    const auto cache = std::make_shared<EntryCache>(4);
    EntryIcon icon(FolderEntry{}, {Look::golden, Look::golden}, cache);
    icon.resize(20, 30);
    // The entry changes before the first paint, so the folder is never drawn and the count below
    // stays at 1.
    icon.setEntry(Language::Kind::rust);
    EXPECT_EQ(icon.cacheKey(), key(Language::Kind::rust, 20));
    const QImage shown = icon.grab().toImage();
    EXPECT_EQ(cache->drawn(), 1);
    EXPECT_EQ(shown.size(), QSize(20, 30));
    // The picture is 20 pixels high by its key; unstretched it would end above row 27 even if it
    // were centred in the 30 rows.
    EXPECT_NE(shown.pixelColor(10, 27), shown.pixelColor(0, 0)) << "the page reaches down to the lower edge";
}
