#pragma once

namespace WrenlowsRoomModel {

/// A rectangle in fractions of the room's front view, with y up: (0, 0, 1, 1) is all of it.
struct Region {
    double x = 0;
    double y = 0;
    double width = 0;
    double height = 0;

    bool operator==(const Region&) const = default;
    double maxX() const { return x + width; }
    double maxY() const { return y + height; }
    double midX() const { return x + width / 2; }
    double midY() const { return y + height / 2; }

    /// All four edges belong to a region.
    bool contains(double pointX, double pointY) const
    {
        return pointX >= x && pointX <= maxX() && pointY >= y && pointY <= maxY();
    }
    /// Sharing an edge or a corner is no overlap.
    bool overlaps(const Region& other) const
    {
        return x < other.maxX() && other.x < maxX() && y < other.maxY() && other.y < maxY();
    }
    bool isInsideRoom() const { return width > 0 && height > 0 && x >= 0 && y >= 0 && maxX() <= 1 && maxY() <= 1; }
};

}
