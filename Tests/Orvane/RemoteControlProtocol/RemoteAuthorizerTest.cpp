/*
 * Tests two sets of rules without any Bluetooth: who may control the talk after which attempts,
 * and when a remote's connection has taken too long or needs a decision. The authorizer counts
 * wrong codes per remote and also over all remotes, so a new name does not bring unlimited new
 * guesses.
 */
#include "RemoteControlProtocol/RemoteAuthorizer.h"
#include "RemoteControlProtocol/RemoteLinkPolicy.h"

#include <gtest/gtest.h>

using namespace Orvane;

namespace {

using Outcome = RemoteAuthorizer::Outcome;
const Outcome accepted{Outcome::accepted};
const Outcome lockedOut{Outcome::lockedOut};

}

TEST(RemoteAuthorizer, locksARemoteOutAfterThreeWrongCodes)
{
    RemoteAuthorizer authorizer("0042");
    // Codes are compared as text: neither a space at the end nor missing zeros are forgiven. The
    // number is how many attempts remain.
    EXPECT_EQ(authorizer.attempt("0042 ", "a"), (Outcome{Outcome::rejected, 2}));
    EXPECT_EQ(authorizer.attempt("42", "a"), (Outcome{Outcome::rejected, 1}));
    EXPECT_EQ(authorizer.attempt("0042", "a"), accepted);
    // Once accepted, a remote stays so, whatever it sends.
    EXPECT_EQ(authorizer.attempt("wrong", "a"), accepted);

    for (int i = 0; i < 3; ++i)
        authorizer.attempt("wrong", "b");
    // After three wrong codes even the right one does not help.
    EXPECT_EQ(authorizer.attempt("0042", "b"), lockedOut);
    EXPECT_FALSE(authorizer.isAuthorized("b"));

    // Revoking is no ban: the remote may come back with the code.
    authorizer.revoke("a");
    EXPECT_FALSE(authorizer.isAuthorized("a"));
    EXPECT_EQ(authorizer.attempt("0042", "a"), accepted);
}

TEST(RemoteAuthorizer, stopsGuessingUnderChangingNames)
{
    RemoteAuthorizer authorizer("0042");
    authorizer.attempt("0042", "known");
    authorizer.revoke("known");
    // 19 wrong codes under 19 names leave a newcomer its chance. The twentieth closes the door to
    // "guest 20", who has not tried before, but not to "known", who had the right code earlier.
    for (int i = 0; i < 19; ++i)
        authorizer.attempt("wrong", "guest " + QString::number(i));
    EXPECT_EQ(authorizer.attempt("0042", "last guest"), accepted);
    authorizer.attempt("wrong", "guest 19");
    EXPECT_EQ(authorizer.attempt("0042", "guest 20"), lockedOut);
    EXPECT_EQ(authorizer.attempt("0042", "known"), accepted);
    EXPECT_TRUE(authorizer.isAuthorized("last guest"));
}

TEST(RemoteAuthorizer, codesHaveFourDigits)
{
    for (int i = 0; i < 200; ++i) {
        const QString code = RemoteAuthorizer::newCode();
        // The length is checked on the text, since a small number needs its leading zeros.
        EXPECT_TRUE(code.size() == 4 && code.toInt() >= 0 && code.toInt() <= 9999) << code.toStdString();
    }
}

TEST(RemoteLinkPolicy, decides)
{
    using namespace RemoteLinkPolicy;
    // The limits belong to the timeout: 8 seconds of scanning are too long, 7.999 are not. A
    // settled connection has no limit.
    EXPECT_FALSE(hasTimedOut(Stage::scanning, 7.999));
    EXPECT_TRUE(hasTimedOut(Stage::scanning, 8));
    EXPECT_TRUE(hasTimedOut(Stage::pairing, 10));
    EXPECT_FALSE(hasTimedOut(Stage::settled, 1e9));
    EXPECT_TRUE(stageDecision(Stage::pairing, false, Link::connected));
    // This and the next line differ only in the link: being connected to another calls for a
    // decision, being connected as wanted does not.
    EXPECT_TRUE(stageDecision(Stage::settled, true, Link::other));
    EXPECT_FALSE(stageDecision(Stage::settled, true, Link::connected));
    EXPECT_FALSE(stageDecision(Stage::settled, false, Link::none));
    EXPECT_TRUE(flagDecision(true, true, false));
    EXPECT_FALSE(flagDecision(true, true, true));
}
