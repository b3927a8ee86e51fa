#pragma once

#include "cyclopedia/characterinforecords.h"
#include "shared/qmlsupport/filtermodel.h"
#include "shared/qmlsupport/simplevectorabstractlistmodel.h"

#include <memory>

namespace velmo::gamewindow {

class TTitlesModel : public shared::TSimpleVectorAbstractListModel<cyclopedia::TCharacterTitle> {
public:
    enum ERole { TitleId = Qt::UserRole + 2, Name, Description, IsPermanent, IsUnlocked, CanBeChosen };

    const std::vector<cyclopedia::TCharacterTitle>& getEntries() const { return entries; }
    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const cyclopedia::TCharacterTitle& title, int role) const override;
};

/// The titles by name: "TitlesModel".
class TTitlesSortProxyModel : public shared::TFilterModel {
    Q_OBJECT
    Q_PROPERTY(QString nameFilter MEMBER nameFilter WRITE setNameFilter NOTIFY filterChanged)
    Q_PROPERTY(EQmlTitleFilter titleFilter MEMBER titleFilter WRITE setTitleFilter NOTIFY filterChanged)

public:
    enum EQmlTitleFilter {
        ShowAllTitles,
        ShowPermanentTitles,
        ShowTemporaryTitles,
        ShowUnlockedTitles,
        ShowLockedTitles
    };
    Q_ENUM(EQmlTitleFilter)

    explicit TTitlesSortProxyModel(std::vector<cyclopedia::TCharacterTitle> titles);

    void setNameFilter(const QString& filter) { change(nameFilter, filter); }
    void setTitleFilter(EQmlTitleFilter filter) { change(titleFilter, filter); }

protected:
    bool filterAcceptsRow(int row, const QModelIndex& parent) const override;
    bool lessThan(const QModelIndex& left, const QModelIndex& right) const override;

private:
    TTitlesModel source;
    QString nameFilter;
    EQmlTitleFilter titleFilter = ShowAllTitles;
};

/// The page with a character's titles, and the one that it wears.
class TCharacterTitlesInfoQmlData : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString currentTitle READ currentTitle CONSTANT)
    Q_PROPERTY(bool hasCurrentTitle READ hasCurrentTitle CONSTANT)
    Q_PROPERTY(bool isCurrentTitleActive READ isCurrentTitleActive CONSTANT)
    Q_PROPERTY(uint currentTitleId READ currentTitleId CONSTANT)
    Q_PROPERTY(QObject* titlesModel READ getTitlesModel CONSTANT)

public:
    explicit TCharacterTitlesInfoQmlData(const cyclopedia::TCharacterTitlesInfoStorage& storage);

    QString currentTitle() const;
    bool hasCurrentTitle() const { return wearsTitle; }
    /// False for one that the character has lost.
    bool isCurrentTitleActive() const { return !current || current->isUnlocked; }
    uint currentTitleId() const { return current ? current->titleId : 0; }
    QObject* getTitlesModel() { return &titles; }

private:
    const bool wearsTitle;
    /// Empty also for a title that isn't in the list.
    std::optional<cyclopedia::TCharacterTitle> current;
    TTitlesSortProxyModel titles;
};

}
