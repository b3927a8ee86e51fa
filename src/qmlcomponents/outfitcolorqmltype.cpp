#include "qmlcomponents/outfitcolorqmltype.h"

#include <QQmlEngine>

namespace velmo::qmlcomponents {

void TOutfitColorQmlType::copyFrom(TOutfitColorQmlType* pOther)
{
    if (!pOther)
        return;
    indices = pOther->indices;
    emit colorChanged();
}

void TOutfitColorQmlType::setIndex(EPart part, int index)
{
    const auto given = quint8(index);
    if (given == indices[part])
        return;
    indices[part] = std::min(given, quint8(shared::OutfitColorCount - 1));
    emit colorChanged();
}

TOutfitColorQmlType* createOutfitColorQmlObject(int head, int torso, int legs, int detail)
{
    auto* object = new TOutfitColorQmlType;
    QQmlEngine::setObjectOwnership(object, QQmlEngine::JavaScriptOwnership);
    object->setHeadColorIndex(head);
    object->setTorsoColorIndex(torso);
    object->setLegsColorIndex(legs);
    object->setDetailColorIndex(detail);
    return object;
}

}
