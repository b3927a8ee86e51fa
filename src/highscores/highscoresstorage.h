#pragma once

#include <QObject>
#include <QString>
#include <vector>

namespace velmo::highscores {

struct THighscoreEntry {
    int rank = 0;
    QString character;
    QString loyaltyTitle;
    QString vocation;
    QString world;
    quint16 level = 0;
    bool isOwnCharacter = false;
    qint64 score = 0;

    int identifier() const { return rank; }
    bool operator==(const THighscoreEntry&) const = default;
};

/// What the player can choose in a filter.
struct THighscoreChoice {
    int id = 0;
    QString name;
};

/// What the score of a list is.
enum class EHighscoreValue { Skill, Points };

/// One page of a list, with the filters that it was made with and those that there are.
struct THighscoresPage {
    std::vector<QString> worlds{};
    /// Empty for all.
    QString selectedWorld{};
    /// See game::EWorldType.
    std::vector<int> worldTypes{};
    /// -1 any, 0 unprotected, 1 protected, 2 initially protected.
    int worldProtection = -1;
    /// -1 is for all vocations.
    std::vector<THighscoreChoice> vocations{};
    int selectedVocation = -1;
    std::vector<THighscoreChoice> categories{};
    int selectedCategory = 0;
    std::vector<THighscoreEntry> entries{};
    /// From 1.
    int page = 0;
    int totalPages = 0;
    /// The row of the player's own character; -1 for none.
    int selectedIndex = 0;
    bool showLoyaltyTitle = false;
    EHighscoreValue valueType = EHighscoreValue::Skill;
    /// When the list was made, in seconds since 1970.
    qint64 dataTime = 0;
};

/// The page of the highscores that the server has sent last. An error leaves it as it is.
class THighscoresStorage : public QObject {
    Q_OBJECT

public:
    enum EError { None = 0, NoData = 1 };

    const THighscoresPage& getPage() const { return page; }
    int getErrorCode() const { return errorCode; }

    void setPage(THighscoresPage newPage);
    void setError(int code);

signals:
    void highScoresUpdated();
    void highScoresError();

private:
    THighscoresPage page;
    int errorCode = None;
};

}
