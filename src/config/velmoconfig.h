#pragma once

#include <memory>
#include <QString>
#include <QUrl>

class QSettings;

namespace velmo::config {

/// How long before the end of a step the next one may be sent.
struct TPlayerMovementIntentHandlerConfiguration {
    qint64 maxMillisecondsToFinishCurrentMovementBeforeSendNext = 0;
    double minPercentageOfCurrentMovementBeforeSendNext = 1.0;
};

/// The settings of config.ini, which belong to the installation; what players choose in the game is in
/// TClientOptions. A value beyond its limit is cut to it and, but for the simulated lags, written back. While the
/// compiled template stands for a missing file, such a correction lasts until the program ends.
class TVelmoConfig {
public:
    explicit TVelmoConfig(std::shared_ptr<QSettings> settings);

    /// Takes in what was changed in the file since it was opened.
    void reload();

    QString getText(const QString& group, const QString& key, const QString& defaultValue = {}) const;
    /// The default stands for a missing value, 0 for one that is no number.
    qint64 getInteger(const QString& group, const QString& key, qint64 defaultValue) const;
    quint32 getUIntAtLeast(const QString& group, const QString& key, quint32 defaultValue, quint32 minimum);

    /// An address of the group [URLS]. Plain http is left only to services on this computer and becomes https else.
    QUrl getUrl(const QString& key, const QUrl& defaultValue = {}) const;
    QUrl getClientWebServiceUrl() const;

    quint32 getMaximumNumberOfEffects();
    quint32 getMaxChatBacklogLength();
    TPlayerMovementIntentHandlerConfiguration getMovementConfiguration() const;
    /// Slow the connection down for tests.
    quint64 getSimulatedGameserverLag() const;
    quint64 getSimulatedGameclientLag() const;
    bool getShowSpeechBubbleBoundingRect() const;
    /// The modulus of the game server's RSA key, 256 hexadecimal digits.
    QString getGameserverPublicKey() const;

    // In milliseconds.
    qint64 getMissileFlyDelay() const;
    qint64 getNumericalEffectDisplayDuration() const;
    qint64 getNumericalEffectMergeDuration() const;
    qint64 getTemporaryMarkDisplayDuration() const;
    qint64 getMillisecondsForAmbientLightChange() const;
    qint64 getFpsHistorySampleRate();
    /// In seconds.
    qint64 getFpsHistoryUploadRate();

private:
    qint64 getIntegerBetween(const QString& group, const QString& key, qint64 defaultValue, qint64 minimum,
                             qint64 maximum);

    std::shared_ptr<QSettings> settings;
};

/// The game's home page, which stands for pages that config.ini doesn't name, but not for the maker's.
QUrl homePageUrl();

}
