#include "shared/web/velmourltools.h"

#include <algorithm>
#include <QHostAddress>
#include <QRegularExpression>

namespace velmo::shared {

namespace {

bool isNonUrlCharacter(QChar character)
{
    const ushort code = character.unicode();
    return !(code == '$' || code == '&' || (code >= '+' && code <= '_') || (code >= 'a' && code <= 'z'));
}

}

QUrl withSecureScheme(QUrl url)
{
    const QString host = url.host();
    const bool isThisComputer = host == QLatin1String("localhost") || QHostAddress(host).isLoopback();
    if (url.scheme() == QLatin1String("http") && !isThisComputer)
        url.setScheme("https");
    return url;
}

bool TVelmoUrlTools::containsNonUrlCharacters(const QString& text) const
{
    return std::any_of(text.begin(), text.end(), isNonUrlCharacter);
}

bool TVelmoUrlTools::looksLikeUrl(const QString& text) const
{
    static const QRegularExpression weight(QStringLiteral("[0-9]+\\.[0-9]{2} oz"));
    static const QRegularExpression innerDot(QStringLiteral("\\S\\.\\S"),
                                             QRegularExpression::UseUnicodePropertiesOption);
    if (!text.contains(QLatin1Char('.')))
        return false;
    return QString(text).replace(weight, QStringLiteral(" weight ")).contains(innerDot);
}

void TVelmoUrlTools::replaceNonUrlCharacters(QString& text) const
{
    std::replace_if(text.begin(), text.end(), isNonUrlCharacter, QLatin1Char('?'));
}

QString TVelmoUrlTools::sanitizeUrls(const QString& text) const
{
    static const QRegularExpression dottedWords(QStringLiteral("[\\w\\p{M}]+(?:\\.[\\w\\p{M}]+)+"),
                                                QRegularExpression::UseUnicodePropertiesOption);
    if (!looksLikeUrl(text))
        return text;

    QString result = text;
    for (auto matches = dottedWords.globalMatch(text); matches.hasNext();) {
        const QRegularExpressionMatch match = matches.next();
        QString words = match.captured();
        replaceNonUrlCharacters(words);
        result.replace(match.capturedStart(), match.capturedLength(), words);
    }
    return result;
}

}
