/*
 * Supplies the fixed table of cases: layer properties and techniques, each with sample code, a
 * route along the factory line and texts about its cost. The route is the part that drives the
 * animation: Schedule::make turns its stops, its bay and its flags into timed events and does not
 * read the cost texts. Route and texts therefore have to be kept in step by hand. The table is
 * built on the first call and shared from then on, and the helpers above it give the cases the
 * same stops and the same source names.
 */
#include "OrvaneModel/Factory/Case.h"

namespace Orvane::FactoryModel {

namespace {

/// The stations of the app where every change has to stop, and perhaps one more between layout and commit.
std::vector<QString> stops(const char* extra = nullptr)
{
    using ID = Line::ID;
    // The extra id names an app station between layout and commit: text and custom drawing give
    // display, an image gives prepare. Schedule::make compares these ids with the stations of the
    // app hall, so an id from another hall would add no event and raise no error. Text skips only
    // prepare: five stops of 0.42 seconds and one pass of 0.12, after the start at 0.25, bring it
    // out of the app at 2.47 seconds.
    if (extra)
        return {ID::declare, ID::handleEvents, ID::layout, extra, ID::commit};
    // A null extra has to be kept out of the list, or it would become a stop with an empty id. The
    // part still travels past display and prepare, because they lie between the first stop and the
    // last: each becomes a pass of 0.12 seconds. Padding has four stops and two passes, so it
    // leaves the app at 0.25 + 1.68 + 0.24 = 2.17 seconds.
    return {ID::declare, ID::handleEvents, ID::layout, ID::commit};
}

// Each case cites this one, as its last entry. The names are constants so that a source is spelled
// alike wherever it is cited. Line::standard writes the same words inside a longer citation, so a
// new wording has to be made there too.
const char* const probe = "a layer-tree probe";
// Cited by the three cases with an extra stop: text, image and custom drawing. Line::standard has
// its own constant with this name and text, and nothing ties the two together, so they have to be
// changed as a pair.
const char* const commitPhase = "Tech Talk 10856";
// A citation of this source does not follow from a visit to the bay. Plain rounded corners cite it
// and stay out of the bay, while group opacity and shouldRasterize go there and cite the layer
// reference instead.
const char* const renderPhase = "Tech Talk 10857";
// The shape layer cites this next to the reference for CAShapeLayer. That one is written out in
// its entry, as is the one for CustomAnimation, because a single case uses each of them.
const char* const layerReference = "Apple's reference for CALayer";

}

// Hands out one shared list, so callers should hold a reference instead of copying it. Framework
// means the enum of FactoryModel here, which hides Orvane::Framework and also knows coreAnimation.
// Two cases may show the same code: the clipShape line stands under both corner-radius and
// rounded-clip, because its effect depends on the content, and only the notes and the routes tell
// them apart.
const std::vector<Case>& Case::all()
{
    using enum Framework;
    // A static local is built once, on the first call, even when several threads call at the same
    // time. The designated initializers must follow the order of the fields in Case and Route, or
    // the code does not compile. Fields left out of a route keep their defaults: no bitmap, no
    // path to rasterize, no bay, and one walk through the app before the first frame. Over two
    // frames, corner-radius therefore never sees the bay, rounded-clip visits it twice, and
    // shadow-path visits it once and then uses the kept texture.
    static const std::vector<Case> all{
        {
            .id = "text",
            .title = "Text",
            .declarations = {
                {swiftUI, R"(Text("Hi"))", "one drawing layer"},
                {uiKit, R"(label.text = "Hi")"},
            },
            .route = {.appStops = stops(Line::ID::display), .makesBitmap = true},
            .appCost = "CPU, once: Core Text sets the letters, and Core Graphics draws them into a bitmap.",
            .renderCost = "GPU, every frame: the bitmap is put in its place.",
            .citations = {commitPhase, layerReference, probe},
        },
        {
            .id = "padding",
            .title = "Padding",
            .declarations = {
                {swiftUI, "Color.red.padding(10)", "still one layer, smaller inside its frame"},
                {swiftUI, R"(Text("Hi").padding().background(.yellow))", "one more layer, for the background"},
            },
            .route = {.appStops = stops()},
            .appCost = "CPU, once: the layout takes something off the frame.",
            .renderCost = "GPU, every frame: the layer is drawn like any other, only smaller.",
            .citations = {probe},
        },
        {
            .id = "image",
            .title = "An image",
            .declarations = {
                {uiKit, R"(UIImageView(image: UIImage(named: "boat")))"},
                {swiftUI, R"(Image("boat"))", "one image layer that holds the picture"},
            },
            .route = {.appStops = stops(Line::ID::prepare)},
            .appCost = "CPU, once: the file is decoded. The more pixels it has, the longer that takes.",
            .renderCost = "GPU, every frame: the picture is put in its place and scaled.",
            .citations = {commitPhase, probe},
        },
        {
            .id = "custom-drawing",
            .title = "Your own drawing",
            .declarations = {
                {uiKit, "override func draw(_ rect: CGRect) { ... }"},
                {swiftUI, "Canvas { context, size in ... }", "a drawing layer with a layer for its contents"},
            },
            .route = {.appStops = stops(Line::ID::display), .makesBitmap = true},
            .appCost = "CPU, whenever the layer is marked for display: your code draws into a bitmap.",
            .renderCost = "GPU, every frame: the finished bitmap is put in its place.",
            .citations = {commitPhase, probe},
        },
        {
            .id = "border",
            .title = "A border",
            .declarations = {
                {swiftUI, ".border(.black, width: 2)", "one more layer, with a border"},
                {uiKit, "layer.borderWidth = 2; layer.borderColor = black"},
            },
            .route = {.appStops = stops()},
            .appCost = "CPU, once: two properties are set.",
            .renderCost = "GPU, every frame: the border is drawn along with the layer.",
            .citations = {layerReference, probe},
        },
        {
            .id = "corner-radius",
            .title = "Rounded corners",
            .declarations = {
                {uiKit, "layer.cornerRadius = 8"},
                {swiftUI, ".clipShape(RoundedRectangle(cornerRadius: 8))", "on a single colour: only a corner radius"},
            },
            .route = {.appStops = stops()},
            .appCost = "CPU, once: one property is set.",
            .renderCost = "GPU, every frame: the background is drawn with rounded corners. Nothing has to be cut.",
            .citations = {renderPhase, layerReference, probe},
        },
        {
            .id = "rounded-clip",
            .title = "Rounded corners that clip",
            .declarations = {
                {uiKit, "layer.cornerRadius = 8; layer.masksToBounds = true"},
                {swiftUI, ".clipShape(RoundedRectangle(cornerRadius: 8))",
                    "on a stack or a text: a corner radius and masksToBounds"},
            },
            .route = {.appStops = stops(), .bay = Bay::everyFrame},
            .appCost = "CPU, once: two properties are set.",
            .renderCost = "GPU, every frame: everything inside is drawn offscreen first, and then its corners are cut.",
            .citations = {renderPhase, layerReference, probe},
        },
        {
            .id = "mask",
            .title = "A mask",
            .declarations = {
                {uiKit, "layer.mask = maskLayer"},
                {swiftUI, ".mask(Circle())",
                    "on a single colour: only a corner radius. A gradient becomes a real mask layer"},
            },
            .route = {.appStops = stops(), .bay = Bay::everyFrame},
            .appCost = "CPU, once: a second layer is attached to the first.",
            .renderCost = "GPU, every frame: the layer and its mask are both drawn offscreen, and then put together.",
            .citations = {renderPhase, layerReference, probe},
        },
        {
            .id = "opacity",
            .title = "Opacity on each layer",
            .declarations = {
                {swiftUI, "VStack { Color.red; Color.blue }.opacity(0.5)", "set on each of the two layers, no group"},
                {uiKit, "layer.opacity = 0.5", "a single layer: there is nothing to group"},
            },
            .route = {.appStops = stops()},
            .appCost = "CPU, once: one number for each layer.",
            .renderCost = "GPU, every frame: the layer is mixed with what lies below it.",
            .citations = {layerReference, probe},
        },
        {
            .id = "group-opacity",
            .title = "Opacity on a group",
            .declarations = {
                {swiftUI, ".compositingGroup().opacity(0.5)", "one container layer"},
                {uiKit, "parent.opacity = 0.5", "a layer with sublayers: group opacity is on by default"},
            },
            .route = {.appStops = stops(), .bay = Bay::everyFrame},
            .appCost = "CPU, once: one number for the whole group.",
            .renderCost = "GPU, every frame: the group is drawn offscreen as one picture, and that picture is faded.",
            .citations = {layerReference, probe},
        },
        {
            .id = "blur",
            .title = "A blur",
            .declarations = {
                {swiftUI, ".blur(radius: 8)", "a blur filter on the drawing layer"},
                {uiKit, "UIVisualEffectView(effect: UIBlurEffect(style: .light))"},
            },
            .route = {.appStops = stops(), .bay = Bay::everyFrame},
            .appCost = "CPU, once: a filter is set.",
            .renderCost = "GPU, every frame: the layer is drawn offscreen, and every pixel is mixed with its neighbours.",
            .citations = {renderPhase, probe},
        },
        {
            .id = "shadow-no-path",
            .title = "A shadow, no shadow path",
            .declarations = {
                {uiKit, "layer.shadowOpacity = 0.5"},
                {swiftUI, ".shadow(radius: 4)", "no shadow path"},
                {swiftUI, ".shadow(color: .black, radius: 4, x: 0, y: 2)", "no shadow path either"},
            },
            .route = {.appStops = stops(), .bay = Bay::everyFrame},
            .appCost = "CPU, once: a few properties are set.",
            .renderCost = "GPU, every frame: the layer is drawn offscreen to learn its shape, and the shape is blurred.",
            .citations = {renderPhase, layerReference, probe},
        },
        {
            .id = "shadow-path",
            .title = "A shadow with a shadow path",
            .declarations = {
                {uiKit, "layer.shadowPath = path"},
                {swiftUI, "// no modifier sets a shadow path", "set it on the layer instead"},
            },
            .route = {.appStops = stops(), .bay = Bay::firstFrameThenCached},
            .appCost = "CPU, once: your code says what shape the shadow is.",
            .renderCost = "GPU, first frame only: the shadow is blurred once and kept.",
            .citations = {renderPhase, layerReference, probe},
        },
        {
            .id = "should-rasterize",
            .title = "shouldRasterize",
            .declarations = {
                {uiKit, "layer.shouldRasterize = true; layer.rasterizationScale = scale"},
                {swiftUI, ".drawingGroup()", "one drawing layer; it is not the same call"},
            },
            .route = {.appStops = stops(), .bay = Bay::firstFrameThenCached},
            .appCost = "CPU, once: two properties are set.",
            .renderCost = "GPU, first frame: the layer and all below it become one picture. Later frames copy it, until something inside changes.",
            .citations = {layerReference, probe},
        },
        {
            .id = "transform",
            .title = "Scale and rotation",
            .declarations = {
                {swiftUI, ".rotationEffect(.degrees(45))", "the transform of the drawing layer"},
                {uiKit, "layer.transform = CATransform3DMakeRotation(.pi / 4, 0, 0, 1)"},
            },
            .route = {.appStops = stops()},
            .appCost = "CPU, once: one property is set, and nothing is drawn again.",
            .renderCost = "GPU, every frame: the same picture, put down at an angle.",
            .citations = {layerReference, probe},
        },
        {
            .id = "shape-layer",
            .title = "A shape layer",
            .declarations = {
                {coreAnimation, "shapeLayer.path = path", "the same in UIKit and AppKit"},
                {swiftUI, "Circle().fill(.red)", "not a shape layer: a layer with a corner radius"},
                {swiftUI, "Star().fill(.red)", "a shape layer that holds the path"},
            },
            .route = {.appStops = stops(), .rasterizesPath = true},
            .appCost = "CPU, once: the path is handed over, not drawn.",
            .renderCost = "CPU, once: the path is turned into pixels when its final size is known.",
            .citations = {"Apple's reference for CAShapeLayer", layerReference, renderPhase, probe},
        },
        {
            .id = "custom-animation",
            .title = "A custom animation",
            .declarations = {
                {swiftUI, "withAnimation(Animation(Wobble())) { isOn = true }", "its code runs in every frame"},
                {uiKit, "CADisplayLink(target: self, selector: #selector(step))"},
            },
            .route = {.appStops = stops(), .appEachFrame = true},
            .appCost = "CPU, in every frame: your code works out the next value, and the app commits it.",
            .renderCost = "GPU, every frame: the new state is drawn.",
            .citations = {"Apple's reference for SwiftUI, CustomAnimation", probe},
        },
    };
    // The vector is const and lives until the program shuts down, so references to its cases stay
    // good between calls.
    return all;
}

}
