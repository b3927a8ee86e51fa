#include "creatures/creatureicons.h"

#include "shared/qmlsupport/imageurls.h"

namespace velmo::creatures {

using namespace velmo::shared;

namespace {

QStringList withoutEmpty(QStringList sources)
{
    sources.removeAll({});
    return sources;
}

}

QStringList TCreatureHUDIcons::horizontalImageSources() const
{
    return withoutEmpty({imageStripIconUrl("creaturestateflags-speech", speechCategory),
                         partyFlagImageUrl(quint8(partyFlag)),
                         imageStripIconUrl("creaturestateflags-playerkiller", playerKillerMark),
                         summonFlagImageUrl(quint8(summonMark))});
}

QStringList TCreatureHUDIcons::verticalImageSources() const
{
    return withoutEmpty({guildFlagImageUrl(guildFlag)});
}

QString getCreatureOtherIconImageSource(const TCreatureIcon& icon)
{
    const bool isOfPlayer = icon.kind == TCreatureIcon::EKind::Player;
    return imageStripIconUrl(
        isOfPlayer ? "creaturestateflags-otherplayericons" : "creaturestateflags-othercreatureicons", icon.icon);
}

}
