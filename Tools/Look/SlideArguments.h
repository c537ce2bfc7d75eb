#pragma once

#include "Command.h"
#include "OrvaneExport/OffScreenSlide.h"

const Orvane::Slide& slideNamed(const QString& id);

/// What a slide command was told: which slide, in which size, and whatever else it allows.
class SlideArguments {
public:
    SlideArguments(const QStringList& arguments, const QStringList& options, int least, int most);

    const QStringList& words() const { return m_words; }
    CGSize size(CGSize otherwise) const;
    /// Pixels for each point of a picture of `size`.
    double scale(CGSize size) const;
    double number(const QString& option, double otherwise) const;
    QString text(const QString& option) const { return m_parser.value(option); }
    /// The pictures folder, as the program itself would find it.
    std::shared_ptr<const Orvane::ImageLoading> images() const;

private:
    QCommandLineParser m_parser;
    QStringList m_words;
};

/// Takes a slide to a step, leaving each step before it `seconds`.
void goToStep(Orvane::OffScreenSlide& slide, int step, double seconds);
