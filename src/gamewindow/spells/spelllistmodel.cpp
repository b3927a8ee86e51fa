#include "gamewindow/spells/spelllistmodel.h"

#include "game/igamesession.h"
#include "game/playerdata.h"
#include "shared/qmlsupport/imageurls.h"
#include "shared/text/gametexts.h"
#include "shared/text/timetexts.h"

namespace velmo::gamewindow {

using namespace game;
using creatures::EVocation;

namespace {

QString groupText(ESpellGroup group)
{
    return shared::spellCooldownGroupText(int(group));
}

QString groupsText(const TSpellInfo& spell)
{
    QStringList groups = {groupText(spell.groupPrimary), groupText(spell.groupSecondary)};
    groups.removeAll(QString());
    return groups.join(", ");
}

QString cooldownsText(const TSpellInfo& spell)
{
    QStringList times = {shared::formatMillisecondsShort(spell.cooldown),
                         shared::formatMillisecondsShort(spell.cooldownPrimaryGroup)};
    if (spell.groupSecondary != ESpellGroup::None)
        times << shared::formatMillisecondsShort(spell.cooldownSecondaryGroup);
    return times.join(" / ");
}

QString allowedProfessionsText(const TSpellInfo& spell)
{
    if (spell.allowedProfessions == ProfessionMask::Everybody)
        return qtTrId("all");

    const std::set<EVocation> allowed = professionsFromMask(spell.allowedProfessions);
    QStringList names;
    for (const EVocation vocation : {EVocation::Druid, EVocation::Knight, EVocation::Paladin, EVocation::Sorcerer})
        if (allowed.contains(vocation))
            names << shared::vocationText(int(vocation), false);
    return names.isEmpty() ? qtTrId("none") : names.join(", ");
}

QString typeText(const TSpellInfo& spell)
{
    return spell.type == RuneSpell ? qtTrId("spelllist_spell_type_rune") : qtTrId("spelllist_spell_type_instant");
}

template <auto Member>
QVariant field(const TSpellInfo& spell)
{
    if constexpr (std::is_same_v<decltype(Member), QString TSpellInfo::*>)
        return spell.*Member;
    else
        return int(spell.*Member);
}

template <auto Member>
QVariant duration(const TSpellInfo& spell)
{
    return shared::formatMillisecondsShort(spell.*Member);
}

template <auto Text>
QVariant text(const TSpellInfo& spell)
{
    return Text(spell);
}

using TSpell = const TSpellInfo&;

constexpr struct {
    const char* name;
    QVariant (*value)(TSpell);
} Roles[] = {
    {"enumId", field<&TSpellInfo::enumId>},
    {"name", field<&TSpellInfo::name>},
    {"formulaRaw", field<&TSpellInfo::formulaRaw>},
    {"parameterHints", field<&TSpellInfo::parameterHints>},
    {"groups", text<groupsText>},
    {"groupPrimary", [](TSpell spell) -> QVariant { return groupText(spell.groupPrimary); }},
    {"groupSecondary", [](TSpell spell) -> QVariant { return groupText(spell.groupSecondary); }},
    {"iconUrl", [](TSpell spell) -> QVariant { return shared::spellIcon32ImageUrl(spell.iconIndex); }},
    {"iconIndex", field<&TSpellInfo::iconIndex>},
    {"goldPrice", field<&TSpellInfo::goldPrice>},
    {"type", text<typeText>},
    {"minimumCasterLevel", field<&TSpellInfo::minimumCasterLevel>},
    {"premiumOnly", [](TSpell spell) -> QVariant { return spell.premiumOnly ? qtTrId("yes") : qtTrId("no"); }},
    {"allowedProfessions", text<allowedProfessionsText>},
    {"manaCost", field<&TSpellInfo::manaCost>},
    {"soulPointsCost", field<&TSpellInfo::soulPointsCost>},
    {"cooldowns", text<cooldownsText>},
    {"cooldown", duration<&TSpellInfo::cooldown>},
    {"cooldownPrimaryGroup", duration<&TSpellInfo::cooldownPrimaryGroup>},
    {"cooldownSecondaryGroup", duration<&TSpellInfo::cooldownSecondaryGroup>},
    // The proxy answers these two.
    {"castPossible", [](TSpell) -> QVariant { return true; }},
    {"castObstacle", [](TSpell) -> QVariant { return QString(); }},
};
constexpr int FirstRole = Qt::UserRole + 1;
constexpr int LastRole = FirstRole + std::size(Roles) - 1;
constexpr int CastPossibleRole = LastRole - 1;
constexpr int CastObstacleRole = LastRole;

}

TSpellListDataModel::TSpellListDataModel()
{
    for (const auto& [id, spell] : getSpellTable())
        spells.push_back(&spell);
}

int TSpellListDataModel::rowCount(const QModelIndex& parent) const
{
    return parent.isValid() ? 0 : int(spells.size());
}

QVariant TSpellListDataModel::data(const QModelIndex& index, int role) const
{
    if (!index.isValid() || role < FirstRole || role > LastRole)
        return {};
    return Roles[role - FirstRole].value(spellAt(index.row()));
}

QHash<int, QByteArray> TSpellListDataModel::roleNames() const
{
    QHash<int, QByteArray> names = QAbstractListModel::roleNames();
    for (int role = FirstRole; role <= LastRole; ++role)
        names[role] = Roles[role - FirstRole].name;
    return names;
}

TSpellListDataModelSortFilterProxy::TSpellListDataModelSortFilterProxy()
{
    setSourceModel(&spells);
    sort(0);
}

void TSpellListDataModelSortFilterProxy::setGameSession(const std::shared_ptr<IGameSession>& session)
{
    playerConnections.disconnectAll();
    playerData = session ? session->getPlayerData() : nullptr;
    playerConnections.follow(playerData, &TPlayerData::playerDataChanged, this,
                             &TSpellListDataModelSortFilterProxy::onPlayerDataChanged);
    onPlayerDataChanged();
}

void TSpellListDataModelSortFilterProxy::onPlayerDataChanged()
{
    TCaster present =
        playerData ? TCaster{playerData->vocation(), playerData->level(), playerData->knownSpells()} : TCaster();
    if (present == caster)
        return;
    caster = std::move(present);
    invalidateFilter();
    if (rowCount() > 0)
        emit dataChanged(index(0, 0), index(rowCount() - 1, 0), {CastPossibleRole, CastObstacleRole});
    emit refiltered();
}

void TSpellListDataModelSortFilterProxy::setFilter(const TFilter& newFilter)
{
    TFilter flags = newFilter;
    static_cast<config::TSidebarWidgetOptions&>(flags) = filter;
    if (flags == filter)
        return;
    filter = flags;
    invalidateFilter();
    emit refiltered();
    emit configChanged();
}

int TSpellListDataModelSortFilterProxy::rowOf(ESpell spell) const
{
    for (int row = 0; row < rowCount(); ++row)
        if (spellAt(row) == spell)
            return row;
    return -1;
}

ESpell TSpellListDataModelSortFilterProxy::spellAt(int row) const
{
    const QModelIndex source = mapToSource(index(row, 0));
    return source.isValid() ? spells.spellAt(source.row()).enumId : ESpell::None;
}

QVariant TSpellListDataModelSortFilterProxy::data(const QModelIndex& index, int role) const
{
    if (!index.isValid() || (role != CastPossibleRole && role != CastObstacleRole))
        return QSortFilterProxyModel::data(index, role);
    const QString obstacle = obstacleTo(spells.spellAt(mapToSource(index).row()));
    return role == CastPossibleRole ? QVariant(obstacle.isEmpty()) : QVariant(obstacle);
}

QVariant TSpellListDataModelSortFilterProxy::getDataWithRoleName(int RowIndex, const QByteArray& RoleName) const
{
    return data(index(RowIndex, 0), roleNames().key(RoleName)).toString();
}

bool TSpellListDataModelSortFilterProxy::filterAcceptsRow(int sourceRow, const QModelIndex&) const
{
    using namespace ProfessionMask;
    const TSpellInfo& spell = spells.spellAt(sourceRow);
    const int shownVocations = (filter.showDruid ? Druid : Nobody) | (filter.showKnight ? Knight : Nobody) |
                               (filter.showPaladin ? Paladin : Nobody) | (filter.showSorcerer ? Sorcerer : Nobody);
    const bool suitsPlayer = (!filter.onlyCurrentVocation || spell.allows(caster.vocation)) &&
                             (!filter.onlyCurrentLevel || caster.level >= spell.minimumCasterLevel) &&
                             (filter.showAllSpells || isLearned(spell));
    return suitsPlayer && (spell.allowedProfessions & shownVocations) != 0 &&
           (isShown(spell.groupPrimary) || isShown(spell.groupSecondary)) &&
           (spell.premiumOnly ? filter.showPremium : filter.showFree);
}

bool TSpellListDataModelSortFilterProxy::lessThan(const QModelIndex& left, const QModelIndex& right) const
{
    return spells.spellAt(left.row()).name.compare(spells.spellAt(right.row()).name, Qt::CaseInsensitive) < 0;
}

bool TSpellListDataModelSortFilterProxy::isShown(ESpellGroup group) const
{
    return (group == ESpellGroup::Attack && filter.showAttack) ||
           (group == ESpellGroup::Healing && filter.showHealing) ||
           (group == ESpellGroup::Support && filter.showSupport);
}

QString TSpellListDataModelSortFilterProxy::obstacleTo(const TSpellInfo& spell) const
{
    if (!spell.allows(caster.vocation))
        return qtTrId("spelllist_obstacle_vocation");
    if (caster.level < spell.minimumCasterLevel)
        return qtTrId("spelllist_obstacle_level").arg(spell.minimumCasterLevel);
    return isLearned(spell) ? QString() : qtTrId("spelllist_obstacle_not_learned");
}

}
