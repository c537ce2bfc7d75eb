#pragma once

namespace Platform {

/// Has Qt show every text view to screen readers as a text, with the elements of its aids as children.
void installTextViewAccessibility();

}
