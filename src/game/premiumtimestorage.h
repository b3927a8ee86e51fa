#pragma once

#include <memory>
#include <QObject>

namespace velmo::shared {
class IClockService;
}

namespace velmo::game {

/// For those who only need to know whether the account has premium.
class IPremiumStatusProvider {
public:
    virtual ~IPremiumStatusProvider() = default;

    virtual bool isPremium() const = 0;
};

enum class EPremiumStatus { Free, PremiumWithEnd, PremiumWithoutEnd };

/// Whether the account has premium, and until when. It belongs to the client and outlives the sessions: the login
/// fills it first, the game server then keeps it up to date.
class TPremiumTimeStorage : public QObject, public IPremiumStatusProvider {
    Q_OBJECT

public:
    explicit TPremiumTimeStorage(std::shared_ptr<shared::IClockService> clock) : clock(std::move(clock)) {}

    bool isPremium() const override { return premium; }
    bool isPremiumWithoutExpiry() const { return premium && premiumUntil == 0; }
    bool hasPremiumTime() const { return premium || premiumUntil > 0; }
    bool isFreeAccount() const { return !premium; }
    EPremiumStatus getPremiumStatus() const;
    /// In seconds since 1970; 0 for none.
    quint32 getPremiumUntil() const { return premiumUntil; }
    /// Whole days, counted from the last setPremiumTime.
    quint32 getRemainingPremiumDays() const;

    void setPremiumTime(bool isPremium, quint32 until);
    void resetPremiumTime();

signals:
    /// Also when the same values were set again.
    void premiumTimeChanged();

private:
    std::shared_ptr<shared::IClockService> clock;
    bool premium = false;
    quint32 premiumUntil = 0;
    quint32 updateTime = 0;
};

}
