#pragma once

#include <QString>
#include <QUrl>

namespace velmo::shared {

/// Makes http https, except for services on this computer.
QUrl withSecureScheme(QUrl url);

/// Defuses links in texts: in words with a dot, what can't stand in a plain URL becomes "?", against look-alike
/// characters.
class TVelmoUrlTools {
public:
    bool containsNonUrlCharacters(const QString& text) const;
    /// Weights such as "12.50 oz" don't count.
    bool looksLikeUrl(const QString& text) const;
    void replaceNonUrlCharacters(QString& text) const;
    /// Leaves words without a dot as they are.
    QString sanitizeUrls(const QString& text) const;
};

}
