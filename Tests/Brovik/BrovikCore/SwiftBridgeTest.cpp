/*
 * Checks that a place in a window makes a view once for each identity and updates it when the
 * value differs. Caption notes its calls in the shared log, which is cleared before each step, so
 * it holds what one call of show caused.
 */
#include "BrovikCore/Views/SwiftBridge.h"

#include <QLabel>
#include <gmock/gmock.h>

using namespace BrovikKit::SwiftBridge;

namespace {

QString log;

struct Caption {
    using BrovikViewType = QLabel;
    QString text;
    std::unique_ptr<QLabel> makeBrovikView() const
    {
        log += "make ";
        return std::make_unique<QLabel>();
    }
    void updateBrovikView(QLabel& label) const
    {
        log += "update ";
        label.setText(text);
    }
    // By this comparison the second step, with equal text and identity, causes no call.
    bool operator==(const Caption&) const = default;
};

TEST(Representable, isMadeOnceForEachIdentityAndUpdatedWhenItChanges)
{
    QWidget window;
    Place<Caption, int> place(window);
    const struct {
        const char* text;
        int identity;
        const char* calls;
    } steps[]{
        {"one", 1, "make update "},
        {"one", 1, ""},
        {"two", 1, "update "},
        {"two", 2, "make update "},
    };
    for (const auto& [text, identity, calls] : steps) {
        log.clear();
        const QLabel& label = place.show({text}, identity);
        EXPECT_EQ(label.text(), text);
        EXPECT_EQ(log, calls);
        // After a change of identity the former label must be gone.
        EXPECT_THAT(window.children(), testing::ElementsAre(&label));
    }
    place.clear();
    EXPECT_TRUE(window.children().isEmpty());
}

}
