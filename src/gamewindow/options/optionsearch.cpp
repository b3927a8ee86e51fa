#include "gamewindow/options/optionsearch.h"

#include <algorithm>
#include <QCoreApplication>

namespace velmo::gamewindow {
namespace {

/// Also of several words.
bool hasWordFrom(const QString& text, const QString& beginning)
{
    int place = text.indexOf(beginning, 0, Qt::CaseInsensitive);
    while (place > 0 && text[place - 1].isLetterOrNumber())
        place = text.indexOf(beginning, place + 1, Qt::CaseInsensitive);
    return place >= 0;
}

}

TOptionSearch::TOptionSearch(const QString& words)
{
    // Each line has the words for one thing.
    const QStringList lines = qtTrId("options_same_words").split('\n');
    for (const QString& word : words.split(' ', Qt::SkipEmptyParts)) {
        QStringList meant{word};
        for (const QString& line : lines) {
            const QStringList sameWords = line.split(", ");
            // Typed in part, or in the plural.
            const bool isMeant = std::ranges::any_of(sameWords, [&](const QString& same) {
                return same.startsWith(word, Qt::CaseInsensitive) || word.startsWith(same, Qt::CaseInsensitive);
            });
            if (isMeant)
                meant += sameWords;
        }
        meanings.push_back(meant);
    }
}

bool TOptionSearch::finds(const QString& text) const
{
    return std::ranges::all_of(meanings, [&](const QStringList& meant) {
        return std::ranges::any_of(meant, [&](const QString& word) { return hasWordFrom(text, word); });
    });
}

}
