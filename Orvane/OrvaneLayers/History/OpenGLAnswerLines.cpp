/*
 * Shows a row of short answers, one per step, two of them with a picture underneath: a tree that
 * grows or a patent card. makeBoard() creates every block and both pictures in advance, hidden,
 * and returns a function that compares each layer's opacity with what the step asks for and
 * animates only those that differ. The opacity thus serves as the record of what is showing. Old
 * words leave before new ones come, and both pictures keep to the same delay.
 */
#include "OrvaneLayers/History/OpenGLAnswerLines.h"

#include "OrvaneLayers/History/PatentCard.h"
#include "OrvaneLayers/Kit/Kit.h"

namespace Orvane::OpenGLAnswerLines {

namespace {

enum class Picture { none, tree, patent };

struct Answer {
    const char* headline;
    const char* detail;
    Picture below = Picture::none;
};
// The position in this table decides the step: entry 0 belongs to firstStep, so with 4 the tree
// shows at step 5 and the last answer at step 8.
constexpr Answer answers[]{
    {"Layer Kit", "the first version, by three engineers at Apple"},
    {"A tree of layers", "copied to a render tree, walked sixty times a second,\nin a separate process or thread",
        Picture::tree},
    {"Patent filed 4 August 2006", "shown with Leopard three days later, then renamed Core Animation", Picture::patent},
    {"One of the three", "a PhD from Warwick, 1999, on how a computer's cache behaves.\nNot graphics."},
    {"Eazel, then Apple", "text in Core Graphics, then Core Image, then Core Animation"},
};

CALayerPtr makeBlock(const Answer& answer, const DemoContext& context)
{
    const Labels label{context.scale};
    const auto [width, height] = context.area.size;
    const double headlineSize = std::max(16.0, 0.16 * height);
    const double detailSize = 0.48 * headlineSize;
    const CGRect detail{0, 0, 0.9 * width, 2.6 * detailSize};
    const CGRect headline{0, detail.maxY(), detail.width(), 1.5 * headlineSize};
    // A block with a picture moves up to make room. At the usual sizes it is about 0.44 of the
    // area high, so centred at 0.7 it ends near 0.48, where the patent card's frame begins.
    const double middle = answer.below == Picture::none ? 0.5 : 0.7;
    auto block = plainLayer(CGRect::around({0.5 * width, middle * height}, {detail.width(), headline.maxY()}));
    block->addSublayer(label(
        answer.headline, Face::bold, headlineSize, context.palette.title, headline, Platform::TextAlignment::center));
    block->addSublayer(label(
        answer.detail, Face::regular, detailSize, context.palette.secondary, detail, Platform::TextAlignment::center));
    return block;
}

/// A node with three children of two children each. It grows from the top, level by level.
class Tree {
public:
    explicit Tree(const CGRect& area)
        : layer(plainLayer(area))
        , m_node{0.07 * area.width(), 0.035 * area.width()}
    {
        // Takes the middle of a node and its lower edge as fractions of the area, and returns its
        // centre.
        const auto place = [&](double x, double bottom) {
            return CGPoint{x * area.width(), bottom * area.height() + m_node.height / 2};
        };
        const CGPoint root = place(0.5, 0.34);
        addNode(root, 0);
        for (const double x : {0.2, 0.5, 0.8}) {
            const CGPoint child = place(x, 0.18);
            addNode(child, 1, root);
            for (const double side : {-0.06, 0.06})
                addNode(place(x + side, 0.02), 2, child);
        }
    }

    // A line takes half a second to reach its node, which starts to swell 0.1 seconds before it
    // arrives. On level 1 the line runs from 0.5 to 1 and the node from 0.9 to 1.3; the last nodes
    // are done at 1.8.
    void grow() const
    {
        constexpr double levelTime = 0.5;
        for (const Part& node : m_nodes)
            changeFrom(*node.layer, "transform.scale", 0,
                {.duration = 0.4, .delay = 0.4 + node.level * levelTime, .curve = CAMediaTimingFunction::easeOut()});
        for (const Part& line : m_lines)
            changeFrom(
                *line.layer, CAShapeLayer::strokeEndKey, 0, {.duration = levelTime, .delay = line.level * levelTime});
    }

    const CALayerPtr layer;

private:
    struct Part {
        CALayerPtr layer;
        int level;
    };

    void addNode(CGPoint center, int level, std::optional<CGPoint> parent = {})
    {
        const CGColor color = periodColor(Period::layers);
        auto node = tintedBox(color, CGRect::around(center, m_node), 0.25 * m_node.height, 0.35);
        layer->addSublayer(node);
        m_nodes.push_back({node, level});
        if (!parent)
            return;
        const CGPoint up{0, m_node.height / 2};
        // Runs from the lower edge of the parent to the upper edge of the child. The direction
        // matters: grow() lets the line appear from its first point.
        auto line = stroked(CGPath::line(*parent - up, center + up), color, {.width = 2});
        // Index 0 puts the lines behind all nodes.
        layer->insertSublayer(line, 0);
        m_lines.push_back({line, level});
    }

    CGSize m_node;
    std::vector<Part> m_nodes;
    std::vector<Part> m_lines;
};

constexpr double leaveTime = 0.4; ///< the next answer waits for it, else their words would cross

/// Lets a block rise into its place from below, or on out of it.
void show(CALayer& block, bool shown, double rise, bool animated)
{
    // A block that is already as it should be is left alone, so a repeated step doesn't start its
    // motion again.
    if (block.opacity() == shown)
        return;
    const KeyPath height = "transform.translation.y";
    const Motion jump{.duration = 0};
    // Starts at 0.32 seconds, slightly before the old block has gone at 0.4.
    const Motion come{.duration = 0.7, .delay = 0.8 * leaveTime, .curve = CAMediaTimingFunction::easeOut()};
    const Motion leave{.duration = leaveTime, .curve = CAMediaTimingFunction::easeIn()};
    const Motion& motion = !animated ? jump : shown ? come : leave;
    fadeTo(block, shown, motion);
    // A hidden block rests above its place, where it went when it left. One that comes therefore
    // needs a start below given to it, else it would sink in from above.
    change(block, height, shown ? 0 : rise, motion);
    if (shown && animated)
        changeFrom(block, height, -rise, motion);
}

}

Board makeBoard(const DemoContext& context)
{
    const CGRect area{{}, context.area.size};
    const double rise = 0.06 * area.height();
    auto board = plainLayer(area);
    std::vector<CALayerPtr> blocks;
    for (const Answer& answer : answers) {
        auto block = makeBlock(answer, context);
        block->setOpacity(0);
        // The same place above that show() leaves a hidden block in.
        block->setTransform(CATransform3D::translation(0, rise));
        board->addSublayer(block);
        blocks.push_back(block);
    }
    const Tree tree(area);
    tree.layer->setOpacity(0);
    board->addSublayer(tree.layer);
    const auto card = PatentCard::make(context, {0, 0.03 * area.height(), area.width(), 0.45 * area.height()});
    card.layer->setOpacity(0);
    board->addSublayer(card.layer);

    // Captures copies, but the layers in them are shared through pointers, so the board on screen
    // is what changes.
    const auto go = [=](int step, bool animated) {
        // Negative before the first answer and past the end after the last. No block matches then,
        // and the table must not be read, hence the check of the range below.
        const int current = step - firstStep;
        for (int i = 0; i < int(blocks.size()); ++i)
            show(*blocks[i], i == current, rise, animated);

        const Picture picture
            = current >= 0 && current < int(std::size(answers)) ? answers[current].below : Picture::none;
        if (const bool shown = picture == Picture::tree; tree.layer->opacity() != shown) {
            // The tree appears at once, as its parts grow from nothing by themselves. Only its
            // leaving is a fade.
            fadeTo(*tree.layer, shown, {.duration = animated && !shown ? leaveTime : 0});
            if (animated && shown)
                tree.grow();
        }
        if (const bool shown = picture == Picture::patent; card.layer->opacity() != shown) {
            // The card holds back until the old words have left, and its own animation is given
            // the same delay.
            fadeTo(*card.layer, shown, {.duration = animated ? 0.1 : 0, .delay = animated && shown ? leaveTime : 0});
            if (animated && shown)
                card.play(leaveTime);
        }
    };
    return {.layer = board, .go = go};
}

}
