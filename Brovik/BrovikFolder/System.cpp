#include "BrovikFolder/System.h"

namespace BrovikKit::Folder {

void checkComponent(const QString& name)
{
    if (name.isEmpty() || name == u"." || name == u".." || name.contains(u'/') || name.contains(QChar(0)))
        throw Failure(Failure::Kind::invalidPath);
    if (name.toUtf8().size() > 255)
        throw Failure(Failure::Kind::nameTooLong);
}

bool precedesInBytes(QStringView a, QStringView b)
{
    return a.toUtf8() < b.toUtf8();
}

}
