/*
 * Stages the script as layers: a code panel at the left, a graph of cards under a zooming camera
 * at the right and a caption strip below. Story builds the fixed parts once; go then shows a step
 * by putting the cast into the state that the earlier steps leave, setting line, caption and
 * camera, playing the cues and sending the token. The trips chain through one pending task, whose
 * arrival plays cues and starts the next trip. The callbacks from makeDemo share ownership of the
 * story, which keeps it alive for that task.
 */
#include "OrvaneLayers/GraphStories/AttributeGraphStory.h"

#include "OrvaneLayers/GraphStories/AttributeGraphScript.h"
#include "OrvaneLayers/Kit/Fitting.h"

namespace Orvane::AttributeGraphStory {

namespace {

constexpr double captionPart = 0.21; // of the scene's height
// Keep this below closeUp in NodeCharacter.cpp, 2.5, up to which the words on the cards stay
// sharp.
constexpr double maximumZoom = 2.4;
constexpr double cameraTime = 1.5;
constexpr double cameraLead = 0.55; // seconds that the token waits for a moving camera, or it would run out of view
constexpr double arrivalPart = 0.92; // of a trip: by then the token looks as if it were there

class Story {
public:
    explicit Story(const DemoContext& context);

    const CALayerPtr& root() const { return m_root; }
    void go(int step);

private:
    void addCode();
    void addGraph();
    CGRect lineFrame(int line) const;
    CGRect cardFrame(Node node) const { return m_nodes[node].layer()->frame(); }
    CGPath edgePath(const CharacterEdge& edge) const;

    void showCaption(const Caption& caption);
    void highlightLine(int line);
    CGAffineTransform shotFraming(const std::vector<Node>& shot) const;
    void moveCamera(const CGAffineTransform& framing);
    void play(const std::vector<Cue>& cues);
    void sendToken(std::span<const Trip> trips, double delay);

    Palette m_palette;
    Labels m_label;
    // Must stay declared before m_view, whose initializer reads it.
    CGSize m_size;
    CGRect m_view; ///< what the camera fills
    CALayerPtr m_root, m_codePanel, m_highlight, m_viewport, m_stage, m_token, m_captionStrip;
    CGAffineTransform m_framing;
    std::vector<NodeCharacter> m_nodes;
    // The one pending arrival. Each trip replaces it, and go cancels it.
    Platform::TaskHolder m_arrival;
};

Story::Story(const DemoContext& context)
    : m_palette(context.palette)
    , m_label{context.scale}
    , m_size(context.area.size)
    , m_view(0.31 * m_size.width, captionPart * m_size.height, 0.69 * m_size.width, (1 - captionPart) * m_size.height)
    , m_root(plainLayer(context.area))
{
    addCode();
    addGraph();
    m_captionStrip = addTo(*m_root, plainLayer({0, 0, m_size.width, m_view.minY()}));
    m_captionStrip->setName("caption");
}

CGRect Story::lineFrame(int line) const
{
    const CGRect panel = m_codePanel->bounds();
    const double height = std::min(32.0, 0.07 * m_size.height);
    const double top = panel.midY() + height * codeLines().size() / 2;
    return {0.018 * panel.width(), top - (line + 1) * height, 0.964 * panel.width(), height};
}

void Story::addCode()
{
    const CGRect panel{0, m_view.minY(), 0.3 * m_size.width, m_view.height()};
    m_codePanel = addTo(*m_root, plainLayer(panel, Hue::codePanel, 12));
    m_highlight = addTo(*m_codePanel, plainLayer(lineFrame(0), Hue::blue.withAlpha(0.28), 6));
    m_highlight->setOpacity(0);

    const auto textFrame = [&](int line) { return lineFrame(line).inset(0.012 * panel.width(), 0); };
    // Half the indentation leaves room for larger type.
    const QStringList lines = QStringList(codeLines()).replaceInStrings("    ", "  ");
    // All lines are fitted as one text, so that they share one size and the indents stay aligned.
    const double size = fittingLineSize(
        lines.join('\n'), Face::code, 0.6 * lineFrame(0).height(), {textFrame(0).width(), panel.height()});
    for (int line = 0; const QString& code : lines) {
        m_codePanel->addSublayer(
            fittedLabel(m_label, code, Face::code, size, Hue::code, textFrame(line++), Platform::TextAlignment::left));
    }
}

void Story::addGraph()
{
    const auto [width, height] = m_size;
    // The dashed link and the sleep marks reach a little beyond the scene. Viewport and stage count as the root does.
    const CGRect clip{m_view.origin, {m_view.width() + 0.045 * width, m_view.height() + 0.025 * height}};
    m_viewport = addTo(*m_root, plainLayer(clip));
    // With bounds equal to its frame, the viewport keeps the root's coordinates, so card frames,
    // edges and camera transforms need no conversion.
    m_viewport->setBounds(clip);
    m_viewport->setMasksToBounds(true);
    // An empty layer at the origin, so that its transform scales about the scene's origin, as
    // shotFraming assumes.
    m_stage = addTo(*m_viewport, plainLayer({}));

    const CGRect box{0.32 * width, m_view.minY(), 0.68 * width, m_view.height()};
    for (const Role& role : roles()) {
        const CGPoint center = box.origin + CGPoint{role.place.x * box.width(), role.place.y * box.height()};
        m_nodes.emplace_back(role.name, role.firstValue, role.tint,
            CGRect::around(center, {0.27 * box.width(), 0.17 * box.height()}), m_label.scale, int(m_nodes.size()));
    }
    // The paths read the frames of the cards, so the nodes must exist by now; their layers are
    // added only afterwards, to cover the ends of the lines.
    for (const CharacterEdge& edge : edges()) {
        LineStyle line{.width = 2.5, .cap = LineCap::round};
        if (edge.isLink)
            line.dashes = {6, 6};
        m_stage->addSublayer(stroked(edgePath(edge), m_palette.secondary.withAlpha(0.6), line));
    }
    for (const NodeCharacter& node : m_nodes)
        m_stage->addSublayer(node.layer());

    constexpr CGColor orange = CGColor::rgb(1, 0.5, 0.25);
    // Added last to run above the cards, and transparent except while its animation plays.
    m_token = addTo(*m_stage, disc({}, 18, orange));
    m_token->setShadow(orange, 1, 10, {});
    m_token->setOpacity(0);
    m_token->setName("token");
}

CGPath Story::edgePath(const CharacterEdge& edge) const
{
    const CGRect from = cardFrame(edge.from), to = cardFrame(edge.to);
    const CGPoint start{from.maxX(), from.midY()};
    // The link joins two right sides. Its curve reaches three quarters of the bulge, 0.0375 of the
    // width, beyond cards that end at 0.997, so it gets to about 1.034, inside the clip's 1.045.
    if (edge.isLink) {
        const CGPoint end{to.maxX(), to.midY()}, bulge{0.05 * m_size.width, 0};
        return CGPath().moveTo(start).cubicTo(start + bulge, end + bulge, end);
    }
    const CGPoint end{to.minX(), to.midY()};
    const double middle = (start.x + end.x) / 2, lift = 120 * edge.curve;
    return CGPath().moveTo(start).cubicTo({middle, start.y + lift}, {middle, end.y + lift}, end);
}

void Story::showCaption(const Caption& caption)
{
    const auto [width, height] = m_size;
    const double lineWidth = 0.94 * width, gap = 0.008 * height;
    const char* font = caption.italic ? Face::italic : Face::medium;
    // The source is laid out first, because the title gets only the height that the source and
    // three gaps leave.
    const auto source = m_label.hanging(
        caption.source, Face::regular, std::min(17.0, 0.038 * height), CGColor::rgb(0.55, 0.6, 0.72), {}, lineWidth);
    const double sourceHeight = source->bounds().height();
    const double size = fittingSize(
        caption.title, font, std::min(24.0, 0.058 * height), {lineWidth, m_view.minY() - sourceHeight - 3 * gap});
    const double titleHeight = TextLayer::measure(caption.title, font, size, lineWidth).height;

    // The text sits one gap below the middle. In a strip of 210 with a gap of 8, a title of 30 and
    // a source of 20, bottom is 68 and 84 remain above.
    const double bottom = (m_view.minY() - titleHeight - gap - sourceHeight - 2 * gap) / 2;
    source->setFrame({0.03 * width, bottom, lineWidth, sourceHeight});
    const auto title = m_label(caption.title, font, size, caption.italic ? m_palette.title : m_palette.secondary,
        {0.03 * width, bottom + sourceHeight + gap, lineWidth, titleHeight});
    m_captionStrip->removeAllSublayers();
    for (const TextLayerPtr& text : {title, source}) {
        m_captionStrip->addSublayer(text);
        springFrom(*text, "transform.translation.y", -18, criticalSpring(200, "rise"));
        changeFrom(*text, CALayer::opacityKey, 0, {.duration = 0.3, .key = "fade"});
    }
}

void Story::highlightLine(int line)
{
    // Without a line the bar only fades; it keeps its place and slides on from there the next
    // time.
    fadeTo(*m_highlight, line >= 0, {.duration = 0.25});
    if (line >= 0)
        springTo(*m_highlight, "position.y", lineFrame(line).midY(), criticalSpring(260, "move"));
}

CGAffineTransform Story::shotFraming(const std::vector<Node>& shot) const
{
    if (shot.empty())
        return {};
    CGRect cards = CGRect::null();
    for (const Node node : shot)
        cards = cards.united(cardFrame(node));
    // Leaves 20 percent spare height and 6 percent spare width. One card would allow about 3.5, so
    // 2.4 applies; two neighbours in the top row give about 1.52; the whole bottom row gives 0.97,
    // and the stage stays unzoomed.
    const double zoom
        = std::min({m_view.height() / (1.2 * cards.height()), m_view.width() / (1.06 * cards.width()), maximumZoom});
    if (zoom <= 1)
        return {};
    // Takes effect from last to first: the cards' centre moves to the origin, is enlarged there
    // and lands in the middle of the view.
    return CGAffineTransform::translation(m_view.midX(), m_view.midY())
        .scaled(zoom, zoom)
        .translated(-cards.midX(), -cards.midY());
}

void Story::moveCamera(const CGAffineTransform& framing)
{
    const Motion motion{.duration = cameraTime, .curve = CAMediaTimingFunction::easeInEaseOut(), .key = "camera"};
    change(*m_stage, CALayer::transformKey, framing, motion);
}

void Story::play(const std::vector<Cue>& cues)
{
    for (const Cue& cue : cues) {
        NodeCharacter& node = m_nodes[cue.node];
        // An unchanged mood or value is skipped, so that replaying a state the character already
        // has starts no animation anew. Gestures run each time.
        if (cue.mood && cue.mood != node.mood())
            node.setMood(*cue.mood, true);
        if (cue.value && cue.value != node.value())
            node.showValue(cue.value);
        if (cue.gesture)
            (node.*cue.gesture)();
        if (cue.looksAt)
            node.look(m_nodes[*cue.looksAt].layer()->position());
    }
}

// Plays the first trip and leaves the rest to its arrival, which calls this again. The span points
// into the static steps(), so it outlives the wait. Two trips of 0.45 seconds without delay arrive
// after about 0.41 and 0.83 seconds, since the second starts at the first arrival.
void Story::sendToken(std::span<const Trip> trips, double delay)
{
    if (trips.empty())
        return;
    const Trip& trip = trips.front();
    const CAKeyframeAnimation travel{.keyPath = "position",
        .calculationMode = CalculationMode::paced,
        .path = edgePath(trip.edge),
        .timing = {.timingFunction = glide}};
    const CAKeyframeAnimation glow{.keyPath = "opacity", .values = {0, 1, 1, 0}, .keyTimes = {0, 0.1, 0.9, 1}};
    m_token->add(CAAnimationGroup{.animations = {travel, glow}, .timing = delayed(delay, trip.duration)}, "pulse");
    m_arrival = Platform::after(delay + arrivalPart * trip.duration, [this, trips] {
        play(trips.front().arrival);
        sendToken(trips.subspan(1), 0);
    });
}

/// Wherever the story stood, the cast first takes the places that the earlier steps leave it in.
void Story::go(int step)
{
    step = std::clamp(step, 0, int(steps().size()) - 1);
    // Must come before the cast is set, or an arrival of the step just left could still change it.
    // For a later step, stateBefore already includes that arrival.
    m_arrival.cancel();
    m_token->removeAllAnimations();
    for (int node = 0; node < nodeCount; ++node)
        play({stateBefore(step, Node(node))});

    const Step& now = steps()[step];
    highlightLine(now.line);
    showCaption(now.caption);
    const CGAffineTransform framing = shotFraming(now.shot);
    // Framings are compared, not shots: different nodes can give the same framing, and then the
    // token need not wait.
    const bool isNewShot = std::exchange(m_framing, framing) != framing;
    moveCamera(framing);
    play(now.cues);
    sendToken(now.trips, isNewShot ? cameraLead : 0);
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    const auto story = std::make_shared<Story>(context);
    return {
        .layer = story->root(),
        .start = [story] { story->go(0); },
        .steps = int(steps().size()),
        .go = [story](int step, bool) { story->go(step); },
    };
}

}
