#include "game/premiumtimestorage.h"

#include "shared/time/clockservice.h"

namespace velmo::game {

EPremiumStatus TPremiumTimeStorage::getPremiumStatus() const
{
    if (!premium)
        return EPremiumStatus::Free;
    return isPremiumWithoutExpiry() ? EPremiumStatus::PremiumWithoutEnd : EPremiumStatus::PremiumWithEnd;
}

quint32 TPremiumTimeStorage::getRemainingPremiumDays() const
{
    constexpr quint32 SecondsPerDay = 24 * 60 * 60;
    return premiumUntil > updateTime ? (premiumUntil - updateTime) / SecondsPerDay : 0;
}

void TPremiumTimeStorage::setPremiumTime(bool isPremium, quint32 until)
{
    premium = isPremium;
    premiumUntil = until;
    updateTime = quint32(clock->currentDateTime().toSecsSinceEpoch());
    emit premiumTimeChanged();
}

void TPremiumTimeStorage::resetPremiumTime()
{
    setPremiumTime(false, 0);
}

}
