#include "config/clientoptions.h"
#include "input/clipboardgameactionhandler.h"
#include "input/cuttextgameaction.h"
#include "shared/clipboardhelper.h"
#include "shared/web/velmourltools.h"

#include <gtest/gtest.h>

using namespace velmo::config;
using namespace velmo::input;

namespace {

class TRecordingClipboard : public velmo::shared::TClipboardHelper {
public:
    void setText(const QString& newText) override { text = newText; }

    QString text;
};

}

TEST(ClipboardGameActionHandler, AsksBeforeItCopiesALink)
{
    const auto clipboard = std::make_shared<TRecordingClipboard>();
    const auto urlTools = std::make_shared<velmo::shared::TVelmoUrlTools>();
    const auto options = std::make_shared<TClientOptions>();
    TClipboardGameActionHandler handler(std::make_shared<velmo::shared::TVelmoClipboardHelper>(clipboard, urlTools),
                                        options, urlTools);
    QString question;
    bool givesBack = false;
    QObject::connect(&handler, &TClipboardGameActionHandler::publishGameAction, [&](const auto& action) {
        question = std::dynamic_pointer_cast<TGameActionRequestConformationForCopyingTextToClipboard>(action)->text;
        givesBack = bool(std::dynamic_pointer_cast<TGameActionRequestConformationForCuttingText>(action));
        // The router brings it back.
        handler.handleGameAction(action);
    });

    const struct {
        std::shared_ptr<IGameAction> action;
        bool isAsked;
    } cases[] = {
        {std::make_shared<TGameActionCopyTextToClipboard>("see a.b"), true},
        {std::make_shared<TGameActionCopyChatEntryToClipboard>("see a.b"), true},
        {std::make_shared<TGameActionCopyTextToClipboard>("2.50 oz"), false},
        {std::make_shared<TGameActionCopyCreatureNameToClipboard>("Mr. A.b"), false},
        {std::make_shared<TGameActionCopyTrustedTextToClipboard>("see a.b"), false},
    };
    for (const auto& c : cases) {
        const QString text = std::dynamic_pointer_cast<TGameActionCopyTextToClipboard>(c.action)->text;
        clipboard->text.clear();
        question.clear();
        handler.handleGameAction(c.action);
        EXPECT_EQ(question, c.isAsked ? text : "") << c.action->getType();
        EXPECT_EQ(clipboard->text, c.isAsked ? "" : text) << c.action->getType();
    }

    EXPECT_FALSE(givesBack);
    handler.handleGameAction(std::make_shared<TGameActionCutText>("see a.b", [] {}));
    EXPECT_TRUE(givesBack);

    options->setBoolOption(EClientOption::LinkCopyWarningEnabled, false);
    handler.handleGameAction(cases[0].action);
    EXPECT_EQ(clipboard->text, "see a.b");
    handler.handleGameAction(nullptr);
}
