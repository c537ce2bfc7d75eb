/*
 * Holds the one table of things in the room, with the caption, place and optional action of each.
 * Regions are fractions of the room with y counted from the bottom, and frameInWorld multiplies
 * them into world points. The surface matters beyond the caption: it picks the shadow, and on a
 * side wall it makes Slot distort the face. The order matters too, since Hit::item searches a list
 * from its end and so prefers the later of two overlapping entries.
 */
#include "WrenlowsRoomModel/Catalogue.h"

#include "WrenlowsRoomModel/Owner.h"

#include <QStringList>

namespace WrenlowsRoomModel {

// The table is built at the first call and shared by all later ones. Building it then, and not at
// program start, means that the strings joined from Owner do not depend on the order in which
// source files initialise their globals. Both enums are opened here, so an ID must not share a
// name with a surface.
const std::vector<Item>& Catalogue::items()
{
    using enum Item::ID;
    using enum Item::Surface;
    // Fields follow the order of Item, and an entry that leaves out the action has none; only mail
    // sets one, using the same address as its caption. Do not index this list by ID: spring comes
    // last here but before layers and mail in the enum. The regions are disjoint as they stand,
    // some by very little: plaque ends at 0.465 + 0.03 = 0.495, just below whiteboard at 0.5.
    // Check the neighbours when moving or enlarging one, and remember that on a side wall
    // drawnRegion can reach beyond the region given here.
    static const std::vector<Item> items{
        {sign, back, "KestrinMotion",
            "The brand stands over everything: the engines and the apps are libraries of one family. This is the name "
            "on the door.",
            "the repositories", {0.4, 0.66, 0.18, 0.09}},
        {screens, back, "Three screens",
            "One animation three ways: a web player, Core Animation and Wrenlow's own engine. The pixel diff beside "
            "them decides who is right.",
            "the comparison app", {0.33, 0.42, 0.34, 0.2}},
        {neon, back, "Oracle first",
            "Build the answer key before the system exists: define correct, define equal, report every failure.",
            "your rule oracle-first", {0.31, 0.64, 0.08, 0.08}},
        {blog, back, Owner::blogHost,
            "The blog holds what was built, measured and learned. The glowing code opens it (a stand-in address).",
            "the blog", {0.59, 0.64, 0.1, 0.09}},
        {windowSeaward, left, Owner::homeTown,
            "The view from a window: the sea, the ferry, the bell tower, palms along the waterfront. Home.",
            "your request", {0.02, 0.42, 0.12, 0.38}},
        {stickies, left, "Three notes", "Extreme packaging. Oracle first. Measure, don't guess.", "your rules",
            {0.02, 0.28, 0.11, 0.12}},
        {whiteboard, left, "The whiteboard",
            "Four steps: spec, trip, proof, literate. The spring: one solver, one source of truth. The layers: an "
            "exploded view by tree depth.",
            "Orlin's programme", {0.15, 0.5, 0.14, 0.28}},
        {plaque, left, "Do as Orlin would",
            "Correctness is total, not what works on the inputs tried. List every case, or name what is excluded.",
            "your rule no-shortcuts", {0.15, 0.465, 0.14, 0.03}},
        {windowTressil, right, "Tressil",
            "The inland home: hills and mountain, the television tower on the ridge, cathedral spires over the roofs.",
            "your request", {0.72, 0.5, 0.11, 0.28}},
        {pinboard, right, "The pinboard",
            "Printed animation frames under red pins: the pictures that every renderer is held to.",
            "the oracle corpus", {0.72, 0.36, 0.11, 0.11}},
        {tv, right, "Frontier map",
            "The work on one huge screen: spring, layers, text, image, validation, round trip, oracle. What is done, "
            "open and blocking.",
            "the frontier order", {0.85, 0.46, 0.14, 0.38}},
        {pennants, right, "Gitea and Codeberg",
            "Private work on Gitea, public work on Codeberg. Nothing personal goes elsewhere.", "your hosting policy",
            {0.85, 0.3, 0.14, 0.12}},
        {studio, floor, QStringLiteral("Studio on ") + Owner::driveName,
            "The workhorse runs from the external drive, for scratch files and builds belong there.", "your machines",
            {0.4, 0.2, 0.08, 0.12}},
        {oracle, floor, "The oracle",
            "A glass orb on a plinth, with the portrait inside. It is the answer key: built before the system, and "
            "trusted over it.",
            "oracle-first", {0.49, 0.14, 0.11, 0.24}},
        {internalDrive, floor, "Internal SSD: forbidden",
            "A red drive under a prohibition sign. Nothing is written to the internal disk as long as an external "
            "volume is mounted.",
            "your rule", {0.62, 0.1, 0.08, 0.08}},
        {fiveMacs, floor, "Five Macs",
            QStringList(std::begin(Owner::machineNames), std::end(Owner::machineNames)).join(", ")
                + ": five machines that share one set of rules and one memory.",
            "your machines", {0.22, 0.06, 0.24, 0.1}},
        {ava, floor, "Ava", "An old gramophone that talks back. Every step gets a short spoken line.",
            "your voice rule", {0.3, 0.2, 0.07, 0.14}},
        {books, floor, "The books",
            "Two classics of programming and typesetting, and five books on the drawing and interface frameworks.",
            "the references", {0.72, 0.06, 0.08, 0.1}},
        {layers, floor, "Exploded layers",
            "A fan of translucent sheets, one for each depth: how a layer tree looks pulled apart.",
            "the exploded view", {0.84, 0.08, 0.12, 0.18}},
        {mail, floor, "Write to me",
            QStringLiteral("A sealed letter. Tap again to write to a stand-in, %1.").arg(Owner::mailAddress),
            "your mail", {0.72, 0.17, 0.1, 0.16}, ComposeMail{Owner::mailAddress}},
        {spring, ceiling, "The spring",
            "One solver, one source of truth: a damped oscillation that every animation surface agrees on.",
            "the spring law", {0.47, 0.78, 0.06, 0.21}},
    };
    // The vector is const and lives until the program exits, so callers may keep references to its
    // entries without copying them.
    return items;
}

}
