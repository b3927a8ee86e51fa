#include "config/velmoconfig.h"

#include "shared/web/velmourltools.h"

#include <limits>
#include <QSettings>

// Before the program starts, since the template is opened before there is a TVelmoConfig. Without this the linker
// leaves the library's resource out; the macro works only outside of namespaces.
static const int registeredTemplate = [] {
    Q_INIT_RESOURCE(config);
    return 0;
}();

namespace velmo::config {
namespace {

constexpr qint64 NoMaximum = std::numeric_limits<qint64>::max();

QString path(const QString& group, const QString& key)
{
    return group + '/' + key;
}

}

TVelmoConfig::TVelmoConfig(std::shared_ptr<QSettings> settings) : settings(std::move(settings)) {}

void TVelmoConfig::reload()
{
    settings->sync();
}

QString TVelmoConfig::getText(const QString& group, const QString& key, const QString& defaultValue) const
{
    return settings->value(path(group, key), defaultValue).toString();
}

qint64 TVelmoConfig::getInteger(const QString& group, const QString& key, qint64 defaultValue) const
{
    return settings->value(path(group, key), defaultValue).toLongLong();
}

qint64 TVelmoConfig::getIntegerBetween(const QString& group, const QString& key, qint64 defaultValue, qint64 minimum,
                                       qint64 maximum)
{
    const qint64 value = getInteger(group, key, defaultValue);
    const qint64 allowed = std::clamp(value, minimum, maximum);
    if (allowed != value)
        settings->setValue(path(group, key), allowed);
    return allowed;
}

quint32 TVelmoConfig::getUIntAtLeast(const QString& group, const QString& key, quint32 defaultValue, quint32 minimum)
{
    return getIntegerBetween(group, key, defaultValue, minimum, std::numeric_limits<quint32>::max());
}

QUrl TVelmoConfig::getUrl(const QString& key, const QUrl& defaultValue) const
{
    // Passwords and session keys go to some of these addresses.
    return shared::withSecureScheme(settings->value(path("URLS", key), defaultValue).toUrl());
}

QUrl TVelmoConfig::getClientWebServiceUrl() const
{
    return getUrl("clientWebService");
}

quint32 TVelmoConfig::getMaximumNumberOfEffects()
{
    return getIntegerBetween("GRAPHICS", "maximumNumberOfEffects", 400, 0, 800);
}

quint32 TVelmoConfig::getMaxChatBacklogLength()
{
    return getUIntAtLeast("CHAT", "maxChatBacklogLength", 1000, 5);
}

TPlayerMovementIntentHandlerConfiguration TVelmoConfig::getMovementConfiguration() const
{
    return {
        getInteger("MOVEMENT", "maxMillisecondsToFinishCurrentMovementBeforeSendNext", 0),
        settings->value("MOVEMENT/minPercentageOfCurrentMovementBeforeSendNext", 1.0).toDouble(),
    };
}

quint64 TVelmoConfig::getSimulatedGameserverLag() const
{
    return std::max<qint64>(getInteger("DEBUG", "simulatedGameserverLag", 0), 0);
}

quint64 TVelmoConfig::getSimulatedGameclientLag() const
{
    return std::max<qint64>(getInteger("DEBUG", "simulatedGameclientLag", 0), 0);
}

bool TVelmoConfig::getShowSpeechBubbleBoundingRect() const
{
    return settings->value("DEBUG/showSpeechBubbleBoundingRect", false).toBool();
}

QString TVelmoConfig::getGameserverPublicKey() const
{
    return getText("NETWORK", "gameserverPublicKey");
}

qint64 TVelmoConfig::getMissileFlyDelay() const
{
    return getInteger("GRAPHICS", "missileFlyDelayMsec", 150);
}

qint64 TVelmoConfig::getNumericalEffectDisplayDuration() const
{
    return getInteger("GRAPHICS", "numericalEffectDisplayDurationMsec", 1000);
}

qint64 TVelmoConfig::getNumericalEffectMergeDuration() const
{
    return getInteger("GRAPHICS", "numericalEffectMergeDurationMsec", 100);
}

qint64 TVelmoConfig::getTemporaryMarkDisplayDuration() const
{
    return getInteger("GRAPHICS", "temporaryMarkDisplayDurationMsec", 1000);
}

qint64 TVelmoConfig::getMillisecondsForAmbientLightChange() const
{
    return getInteger("GRAPHICS", "millisecondsForAmbientLightChange", 10200);
}

qint64 TVelmoConfig::getFpsHistorySampleRate()
{
    return getIntegerBetween("FPSHISTORY", "sampleRateMsec", 1000, 100, NoMaximum);
}

qint64 TVelmoConfig::getFpsHistoryUploadRate()
{
    return getIntegerBetween("FPSHISTORY", "uploadRateSec", 60, 1, NoMaximum);
}

QUrl homePageUrl()
{
    return QUrl("https://www.velmo.example/");
}

}
