#include "gamewindow/inspect/inspectobjectqmldata.h"

#include "appearances/outfitappearanceinstance.h"
#include "qmlcomponents/appearanceinstanceqmltypes.h"
#include "shared/qmlsupport/imageurls.h"

namespace velmo::gamewindow {

using game::TInspectObjectData;

namespace {

constexpr int EquipmentSlotCount = 10;

QString detailsTable(const TInspectObjectData& object)
{
    const QString row =
        R"(<tr>  <td width="150" style="text-align:right; padding-right:%3px; padding-top:%4px">%1:</td>)"
        R"(  <td style="padding-top:%4px">%2</td></tr>)";
    const QString padding = "5";
    QString rows;
    for (const auto& [label, value] : object.details)
        rows += row.arg(label.toHtmlEscaped(), value.toHtmlEscaped(), padding,
                        rows.isEmpty() ? QStringLiteral("0") : padding);
    return R"(<table width="100%">)" + rows + "</table>";
}

QString plainText(const TInspectObjectData& object)
{
    QString text = qtTrId("inspect_inspecting").arg(object.name) + '\n';
    for (const auto& [label, value] : object.details)
        text += QStringLiteral("%1: %2\n").arg(label, value);
    return text;
}

/// Of several objects in one slot the last one counts.
std::unique_ptr<TInspectObjectQMLData> entryOfSlot(const std::vector<TInspectObjectData>& objects, int slot)
{
    const auto worn = std::ranges::find(objects.rbegin(), objects.rend(), slot, &TInspectObjectData::inventorySlot);
    return worn != objects.rend() ? std::make_unique<TInspectObjectQMLData>(*worn)
                                  : std::make_unique<TInspectObjectQMLData>(slot);
}

std::unique_ptr<TInspectObjectQMLData> entryOfCharacter(const TInspectObjectData& last)
{
    const bool isOutfit = dynamic_cast<const appearances::TOutfitAppearanceInstance*>(last.appearanceInstance.get());
    return isOutfit ? std::make_unique<TInspectObjectQMLData>(last)
                    : std::make_unique<TInspectObjectQMLData>(TInspectObjectData::NoInventorySlot);
}

}

TInspectObjectQMLData::TInspectObjectQMLData(int inventorySlot)
    : backgroundImageUrl(shared::inventorySlotImagePath(inventorySlot))
{
}

TInspectObjectQMLData::TInspectObjectQMLData(const TInspectObjectData& object)
    : TInspectObjectQMLData(object.inventorySlot)
{
    setObjectName(object.name);
    objectInformation = detailsTable(object);
    clipboardReadyText = plainText(object);
    textOnSprite = object.textOnSprite;
    for (const quint32 imbuement : object.imbuementIds)
        imbumentIcons += shared::imbuementIconImageUrl(int(imbuement));
    if (object.appearanceInstance)
        describeLook(object.appearanceInstance);
}

void TInspectObjectQMLData::describeLook(const std::shared_ptr<const appearances::TAppearanceInstance>& instance)
{
    look = qmlcomponents::TObjectLook(instance);
    if (const auto* outfit = dynamic_cast<const appearances::TCustomizableOutfitAppearanceInstance*>(instance.get())) {
        const appearances::TOutfitConfiguration& worn = outfit->getOutfitConfiguration();
        headColor = shared::outfitColorFromIndex(worn.headColor);
        torsoColor = shared::outfitColorFromIndex(worn.torsoColor);
        legsColor = shared::outfitColorFromIndex(worn.legsColor);
        detailColor = shared::outfitColorFromIndex(worn.detailColor);
        firstAddOn = worn.firstAddOn;
        secondAddOn = worn.secondAddOn;
    }
}

std::vector<std::unique_ptr<TInspectObjectQMLData>> makeCharacterEntries(const std::vector<TInspectObjectData>& objects)
{
    std::vector<std::unique_ptr<TInspectObjectQMLData>> entries;
    if (objects.empty())
        return entries;
    for (int slot = 1; slot <= EquipmentSlotCount; ++slot)
        entries.push_back(entryOfSlot(objects, slot));
    entries.push_back(entryOfCharacter(objects.back()));
    return entries;
}

}
