#pragma once

#include "OrvaneLayers/Kit/Shapes.h"

namespace Orvane {

/// A node of a graph as a cartoon: a card with a name, a value and a face. It begins asleep, and blinks all its life.
class NodeCharacter {
public:
    enum class Mood { asleep, awake, dirty, working, happy };

    /// Characters with different `seed`s blink in different rhythms.
    NodeCharacter(
        const QString& name, const QString& value, const CGColor& tint, const CGRect& frame, double scale, int seed);

    const CALayerPtr& layer() const { return m_layer; }
    Mood mood() const { return m_mood; }
    const QString& value() const { return m_valueLabel->text(); }

    void setMood(Mood mood, bool animated);
    /// Replaces the value, with a flip.
    void showValue(const QString& text);
    void pop();
    void shake();
    /// Turns the pupils to a point of the superlayer. The character's own position makes it look ahead.
    void look(CGPoint point);

private:
    struct Eye {
        CALayerPtr lids;
        CALayerPtr pupil;
    };

    void addFace(int seed);
    Eye addEye(CALayer& face, CGPoint center, int seed) const;
    CGPath mouthPath(double bend) const;
    void showSleepMarks();

    CGSize m_size;
    CGColor m_tint;
    Mood m_mood = Mood::asleep;
    CALayerPtr m_layer;
    ShapeLayerPtr m_glow;
    ShapeLayerPtr m_body;
    std::array<Eye, 2> m_eyes;
    ShapeLayerPtr m_mouth;
    TextLayerPtr m_valueLabel;
    CALayerPtr m_zzz;
};

/// A spring that comes to rest as quickly as it can without swinging over.
SpringMotion criticalSpring(double stiffness, const QString& key);

}
