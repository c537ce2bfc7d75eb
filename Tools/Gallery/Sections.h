#pragma once

#include "BrovikCore/Views/ViewFactory.h"
#include "BrovikStudioTokens/Palette.h"

#include <vector>

/// What the gallery shows. Each row is a small example of how to use what is in it.
namespace Gallery {

struct Section {
    QString title;
    std::vector<QWidget*> rows; ///< without parents yet
};

std::vector<Section> sections(const BrovikKit::Studio::Palette& colors);
std::unique_ptr<QWidget> heading(const QString& title);

}
