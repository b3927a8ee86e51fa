#include "input/clipboardgameactionhandler.h"

#include "config/clientoptions.h"
#include "input/cuttextgameaction.h"
#include "input/takinggameactions.h"
#include "shared/clipboardhelper.h"
#include "shared/web/velmourltools.h"

namespace velmo::input {

namespace {

std::shared_ptr<IGameAction> questionFor(const TGameActionCopyTextToClipboard& copy)
{
    if (const auto* cut = dynamic_cast<const TGameActionCutText*>(&copy))
        return std::make_shared<TGameActionRequestConformationForCuttingText>(cut->text, cut->putBack);
    return std::make_shared<TGameActionRequestConformationForCopyingTextToClipboard>(copy.text);
}

}

TClipboardGameActionHandler::TClipboardGameActionHandler(std::shared_ptr<shared::TVelmoClipboardHelper> clipboard,
                                                         std::shared_ptr<const config::TClientOptions> clientOptions,
                                                         std::shared_ptr<const shared::TVelmoUrlTools> urlTools)
    : clipboard(std::move(clipboard)), clientOptions(std::move(clientOptions)), urlTools(std::move(urlTools))
{
}

void TClipboardGameActionHandler::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    using namespace EGameActionType;
    const auto copy = [this](const TGameActionCopyTextToClipboard& action) {
        clipboard->copyTextWithSanitizedUrls(action.text);
    };
    const auto copyOrAsk = [&](const TGameActionCopyTextToClipboard& action) {
        if (clientOptions->getBoolOption(config::EClientOption::LinkCopyWarningEnabled) &&
            urlTools->looksLikeUrl(action.text))
            emit publishGameAction(questionFor(action));
        else
            copy(action);
    };
    act(pGameAction, this, on(CopyTextToClipboard, copyOrAsk), on(CopyChatEntryToClipboard, copyOrAsk),
        on(CopyCreatureNameToClipboard, copy), on(CopyTrustedTextToClipboard, copy));
}

}
