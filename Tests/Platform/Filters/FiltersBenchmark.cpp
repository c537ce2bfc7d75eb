#include "Core/Memory.h"
#include "Filters/ImageFilter.h"

#include <QPainter>
#include <benchmark/benchmark.h>

[[maybe_unused]] static const bool isLikeTheProgram = (Platform::keepMemoryBetweenFrames(), true);

using namespace Platform;

static CGImage samplePicture(int width, int height, double angle)
{
    QImage image(width, height, QImage::Format_RGB32);
    QPainter painter(&image);
    QConicalGradient colors(width / 2.0, height / 2.0, angle);
    colors.setStops({{0, Qt::darkBlue}, {0.3, Qt::white}, {0.6, Qt::red}, {1, Qt::darkBlue}});
    painter.fillRect(image.rect(), colors);
    return CGImage(image);
}

/// Each filter halfway through, on a tile of the gallery and on a large word.
static void apply(benchmark::State& state, const QString& name, int width, int height)
{
    auto filter = ImageFilter::named(name);
    filter->set("inputImage", samplePicture(width, height, 30));
    filter->set("inputTargetImage", samplePicture(width, height, 200));
    filter->set("inputRadius", name == "CIVignette" ? 1 : 15);
    filter->set("inputIntensity", 1);
    filter->set("inputScale", 20);
    filter->set("inputTime", 0.4);
    for (auto _ : state)
        benchmark::DoNotOptimize(filter->output().pixels().constBits());
}

[[maybe_unused]] static const bool allAreKnown = [] {
    for (const QString& name : ImageFilter::names()) {
        for (const auto& [width, height] : {std::pair(360, 200), std::pair(1600, 400)}) {
            const auto title = QStringLiteral("%1/%2x%3").arg(name).arg(width).arg(height).toStdString();
            benchmark::RegisterBenchmark(title.c_str(), apply, name, width, height)
                ->Unit(benchmark::kMicrosecond)
                ->MeasureProcessCPUTime() // of all threads together
                ->UseRealTime();
        }
    }
    return true;
}();
