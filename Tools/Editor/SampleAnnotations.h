#pragma once

#include "BrovikEditorModel/LineNumbers.h"
#include "TextSystem/TextView.h"

/// Puts one of each kind of annotation on the first lines of a text, whatever they say, and a wash near its end.
void addSampleAnnotations(Platform::TextView& view, const BrovikKit::Text::LineNumbers& lines);

/// Spans are the one kind that a host has to move with the text.
[[nodiscard]] Platform::NotificationCenter::Token carrySpanWashes(Platform::TextView& view);
