#include "input/clipboardgameactionhandler.h"

#include "config/clientoptions.h"
#include "input/cuttextgameaction.h"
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
    // All the types that copy a text share this class, and so does the request itself.
    const auto copy = std::dynamic_pointer_cast<TGameActionCopyTextToClipboard>(pGameAction);
    if (!copy || copy->getType() == EGameActionType::RequestConformationForCopyingTextToClipboard)
        return;

    const bool isTrusted = copy->getType() == EGameActionType::CopyCreatureNameToClipboard ||
                           copy->getType() == EGameActionType::CopyTrustedTextToClipboard;
    if (!isTrusted && clientOptions->getBoolOption(config::EClientOption::LinkCopyWarningEnabled) &&
        urlTools->looksLikeUrl(copy->text))
        emit publishGameAction(questionFor(*copy));
    else
        clipboard->copyTextWithSanitizedUrls(copy->text);
}

}
