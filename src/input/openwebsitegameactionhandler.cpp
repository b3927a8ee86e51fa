#include "input/openwebsitegameactionhandler.h"

#include "config/velmoconfig.h"
#include "input/gameactions.h"

#include <QDebug>
#include <QDesktopServices>
#include <QTimer>

namespace velmo::input {

namespace {

struct TPage {
    int actionType;
    const char* key;
};

/// The addresses in config.ini.
constexpr TPage Pages[] = {
    {EGameActionType::OpenGetPremiumUrl, "getPremiumUrl"},
    {EGameActionType::OpenGetCoinsUrl, "velmoStoreGetCoinsUrl"},
    {EGameActionType::OpenWebsiteUrl, "velmoPageUrl"},
    {EGameActionType::OpenCreateAccountUrl, "createAccountUrl"},
    {EGameActionType::OpenManageAccountUrl, "accessAccountUrl"},
    {EGameActionType::OpenMakerUrl, "morvaneUrl"},
    {EGameActionType::OpenManualUrl, "manualUrl"},
    {EGameActionType::OpenFaqUrl, "faqUrl"},
    {EGameActionType::OpenSurveyUrl, "surveyUrl"},
    {EGameActionType::OpenForgotLoginDataUrl, "lostAccountUrl"},
    {EGameActionType::OpenPremiumFeaturesUrl, "premiumFeaturesUrl"},
    {EGameActionType::OpenStreamsUrl, "twitchVelmoUrl"},
    {EGameActionType::OpenVideosUrl, "youTubeVelmoUrl"},
    {EGameActionType::OpenCreateTournamentCharacterUrl, "createTournamentCharacterUrl"},
    {EGameActionType::OpenTournamentDetailsUrl, "tournamentDetailsUrl"},
};

/// The text comes from outside, and other schemes start programs and open files.
QUrl checkedLink(const QString& text)
{
    const QUrl url(text);
    if (QStringList{"http", "https", "mailto"}.contains(url.scheme()))
        return url;
    qWarning() << "Link not opened:" << text;
    return {};
}

}

TOpenWebsiteGameActionHandler::TOpenWebsiteGameActionHandler(std::shared_ptr<const config::TVelmoConfig> config,
                                                             TOpener opener)
    : config(std::move(config)), opener(opener ? std::move(opener) : TOpener(QDesktopServices::openUrl))
{
}

void TOpenWebsiteGameActionHandler::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    const QUrl address = pGameAction ? addressFor(*pGameAction) : QUrl();
    // The browser's start can take a moment; whoever asked for it goes on first.
    if (!address.isEmpty())
        QTimer::singleShot(0, this, [this, address] { opener(address); });
}

QUrl TOpenWebsiteGameActionHandler::addressFor(const IGameAction& action) const
{
    const int type = action.getType();
    if (type == EGameActionType::OpenUrl)
        return checkedLink(dynamic_cast<const payload::TText&>(action).text);

    for (const TPage& page : Pages) {
        if (page.actionType != type)
            continue;
        const QUrl address =
            config->getUrl(page.key, type == EGameActionType::OpenMakerUrl ? QUrl() : config::homePageUrl());
        if (const auto* premium = dynamic_cast<const payload::TNumberInAddress*>(&action))
            return QUrl(address.toString() + QString::number(premium->number));
        if (const auto* survey = dynamic_cast<const payload::TSurvey*>(&action))
            return QUrl(address.toString() + QString::number(uint(survey->surveyId)) +
                        "/lang-en?token=" + survey->token);
        return address;
    }
    return {};
}

}
