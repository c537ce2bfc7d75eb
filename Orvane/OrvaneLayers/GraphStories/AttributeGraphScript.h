#pragma once

#include "OrvaneLayers/GraphStories/NodeCharacter.h"

/// The cast of the attribute graph's story, and what each of them does at each step.
namespace Orvane::AttributeGraphStory {

enum Node { count, body, countText, stack, labelText, coreText, coreGraphics, countLayer, nodeCount };

struct Role {
    const char* name;
    const char* firstValue;
    CGColor tint;
    CGPoint place; ///< in parts of the graph's box
};

struct CharacterEdge {
    Node from;
    Node to;
    double curve = 0; ///< lifts the middle, in units of 120 points
    bool isLink = false; ///< from the graph to a layer: dashed, and round the outside
};

/// What one character does. What is left out stays as it is.
struct Cue {
    Node node;
    std::optional<NodeCharacter::Mood> mood{};
    const char* value = nullptr;
    void (NodeCharacter::*gesture)() = nullptr;
    std::optional<Node> looksAt{};
};

/// A way of the token, and what happens when it arrives.
struct Trip {
    CharacterEdge edge;
    double duration;
    std::vector<Cue> arrival{};
};

struct Caption {
    const char* title;
    const char* source;
    bool italic = false; ///< a quotation
};

struct Step {
    int line; ///< of the code; −1 for none
    std::vector<Node> shot; ///< whom the camera looks at; empty for the whole stage
    Caption caption;
    std::vector<Cue> cues{};
    std::vector<Trip> trips{}; ///< one after the other
};

const QStringList& codeLines();
/// By `Node`.
const std::array<Role, nodeCount>& roles();
const std::vector<CharacterEdge>& edges();
const std::vector<Step>& steps();

/// How a character is left by all the steps before `step`, their arrivals included. Nothing but the gesture is left
/// out.
Cue stateBefore(int step, Node node);

}
