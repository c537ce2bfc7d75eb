/*
 * Computes from the elapsed time alone how bright a row's mark is and how far it has come, and
 * words what is said about it.
 */
#include "BrovikFolder/Shine.h"

#include <algorithm>
#include <cmath>

namespace BrovikKit::Folder::Shine {

double strength(double seconds, bool reducesMotion)
{
    if (std::isnan(seconds) || seconds < 0)
        return 0;
    if (reducesMotion || seconds >= duration)
        return restLevel;
    if (seconds < riseDuration)
        return seconds / riseDuration;
    // Falls in a straight line from 1 to `restLevel`: at 1.05 s, halfway, it is 1 - 0.65 * 0.5 =
    // 0.675.
    return 1 - (1 - restLevel) * (seconds - riseDuration) / (duration - riseDuration);
}

double progress(double seconds, bool reducesMotion)
{
    if (reducesMotion)
        return 1;
    return std::isnan(seconds) ? 0 : std::clamp(seconds / duration, 0.0, 1.0);
}

QString sentence(const QString& folder, bool holdsFile)
{
    return QStringLiteral("In ") + folder
        + (holdsFile ? QString() : QStringLiteral(", a closed folder: the file is deeper"));
}

QString hint(bool holdsFile)
{
    return holdsFile ? QStringLiteral("Holds the file you are editing")
                     : QStringLiteral("Holds the folder of the file you are editing");
}

}
