#pragma once

#include "velmoprotobuf/protocol/enumtranslationmap.h"

#include <QString>

/// Numbers that mean the same to the client and the server, tested for being known.
namespace velmo::protocol {

/// None, knight, paladin, sorcerer, druid.
constexpr qint32 convertProtobufVocation(qint32 vocation)
{
    return TEnumTranslationMap(0, 4).toClient(vocation);
}

constexpr qint32 convertVocationToProtobuf(qint32 vocation)
{
    return TEnumTranslationMap(0, 4).toProtocol(vocation);
}

/// See container::EInventorySlot; the protocol has two slots more.
constexpr qint32 convertProtobufInventoryType(qint32 type)
{
    return TEnumTranslationMap(1, 13).toClient(type);
}

inline qint32 convertProtobufWorldType(qint32 type)
{
    if (type < 0 || type > 4)
        throw std::invalid_argument("invalid protocol world type enum value");
    return type;
}

/// See appearances::EObjectCategory.
inline qint32 convertProtobufObjectCategory(qint32 category)
{
    if (category < 1 || category == 26 || category > 31)
        throw std::runtime_error(
            QStringLiteral("EObjectCategory %1 couldn't be converted").arg(category).toStdString());
    return category;
}

}
