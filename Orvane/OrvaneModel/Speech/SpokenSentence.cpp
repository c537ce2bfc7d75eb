/*
 * Finds the sentence for a spoken position by walking the sentences in order and stopping at the
 * first that ends beyond it; blank ones are passed over.
 */
#include "OrvaneModel/Speech/SpokenSentence.h"

#include "Core/Characters.h"

namespace Orvane {

std::optional<QString> SpokenSentence::containing(qsizetype location, const QString& text)
{
    std::optional<QString> last;
    for (const Platform::TextRange& range : Platform::sentences(text)) {
        const QString sentence = text.mid(range.start, range.length).trimmed();
        if (sentence.isEmpty())
            continue;
        last = sentence;
        if (location < range.end())
            break;
    }
    return last;
}

}
