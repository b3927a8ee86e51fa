#include "qmlcomponents/appearanceinstancerenderers.h"

#include "appearances/appearanceinstance.h"
#include "cyclopedia/staticdata.h"
#include "renderer/projection.h"
#include "shared/text/texts.h"

namespace velmo::qmlcomponents {

namespace {

using TInfoList = QQmlListProperty<TAppearanceInstanceInfoQmlType>;

TAppearanceInstanceRenderer& ownerOf(const TInfoList* list)
{
    return *static_cast<TAppearanceInstanceRenderer*>(list->object);
}

const cyclopedia::TStaticMonsterInformation* findRace(int raceId)
{
    return cyclopedia::findStaticRaceRecord(quint16(raceId), cyclopedia::staticMonsters());
}

}

TInfoList TAppearanceInstanceRenderer::appearanceInstances()
{
    return {this,
            nullptr,
            [](TInfoList* list, TAppearanceInstanceInfoQmlType* info) { ownerOf(list).appendInfo(info); },
            [](TInfoList* list) { return ownerOf(list).infos.size(); },
            [](TInfoList* list, int index) { return ownerOf(list).infos.value(index); },
            [](TInfoList* list) { ownerOf(list).clearInfos(); }};
}

TAppearanceInstanceInfoQmlType* TAppearanceInstanceRenderer::createAppearanceInstanceByRaceID(int raceId)
{
    const auto* const race = findRace(raceId);
    if (!race || !getStorage())
        return nullptr;

    if (race->objectTypeId != 0) {
        auto* const object = new TObjectAppearanceInstanceInfoQmlType(this);
        object->setTypeID(race->objectTypeId);
        return object;
    }
    auto* const outfit = new TOutfitAppearanceInstanceQmlType(this);
    outfit->setTypeID(race->lookType);
    outfit->setOutfitConfiguration(race->outfit);
    return outfit;
}

QString TAppearanceInstanceRenderer::getRaceName(int raceId) const
{
    const auto* const race = findRace(raceId);
    return race ? shared::capitalizeWords(race->name) : qtTrId("monsters_unknown_name");
}

void TAppearanceInstanceRenderer::layoutAppearanceInstances()
{
    if (infos.isEmpty() || !getStorage())
        return;
    TDrawEntries entries;
    for (const auto* const info : std::as_const(infos))
        appendDrawEntries(*info, entries);
    const QRect bounds = boundsOf(entries);
    showEntries(entries, bounds, centered ? cornerToCenter(bounds, scaleFactor()) : corner, scaleFactor());
}

void TAppearanceInstanceRenderer::appendInfo(TAppearanceInstanceInfoQmlType* info)
{
    if (!info)
        return;
    connect(info, &TAppearanceInstanceInfoQmlType::appearanceInstancePropertyChanged, this,
            &TAppearanceInstanceRenderer::scheduleRebuild);
    connect(info, &QObject::destroyed, this, [this, info] {
        infos.removeAll(info);
        onInfosChanged();
    });
    infos.append(info);
    onInfosChanged();
}

void TAppearanceInstanceRenderer::clearInfos()
{
    for (const auto* const info : std::exchange(infos, {}))
        info->disconnect(this);
    onInfosChanged();
}

void TAppearanceInstanceRenderer::onInfosChanged()
{
    scheduleRebuild();
    emit appearancesChanged(this);
}

TSingleObjectAppearanceInstanceRenderer::TSingleObjectAppearanceInstanceRenderer(QQuickItem* parent)
    : TAppearanceInstanceRendererBase(parent)
{
    using T = TSingleObjectAppearanceInstanceRenderer;
    connect(&info, &TInfo::typeIDChanged, this, &T::scheduleRebuild);
    connect(&info, &TInfo::typeIDChanged, this, &T::typeIDChanged);
    connect(&info, &TInfo::appearanceInstancePropertyChanged, this, &T::scheduleRebuild);
    connect(&info, &TInfo::appearanceInstancePropertyChanged, this, &T::propertyChanged);
}

void TSingleObjectAppearanceInstanceRenderer::layoutAppearanceInstances()
{
    constexpr QRect Field(0, 0, renderer::FieldPixels, renderer::FieldPixels);

    TDrawEntries entries;
    appendDrawEntries(info, entries);
    if (entries.empty() || size().isEmpty())
        return;
    entries.resize(1);
    entries.front().displacement = {};

    // The picture of a single field keeps its place in that field; a larger one is centred.
    QRect bounds = boundsOf(entries);
    const bool fits = width() >= bounds.width() && height() >= bounds.height();
    const bool singleField = info.spriteSize() == Field.size();
    if (singleField && fits)
        bounds = Field;
    if (bounds.isEmpty())
        return;

    const float factor = std::min({float(height() / bounds.height()), float(width() / bounds.width()), scaleFactor()});
    const bool centered = factor != scaleFactor() || (!singleField && fits);
    showEntries(entries, bounds, centered ? cornerToCenter(bounds, factor) : QPoint(), factor);
}

}
