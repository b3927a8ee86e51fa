#include "gamewindow/tutorial/tutorialhintdialogcontroller.h"

#include "input/gameactions.h"
#include "input/takinggameactions.h"

namespace velmo::gamewindow {

namespace {

struct THint {
    const char* caption;
    const char* imagePath;
};

/// By the hint's number.
constexpr THint Hints[] = {
    {QT_TRID_NOOP("tutorialhintdialog_caption_alternative_controls"),
     "/images/tutorialhints/hint_01_alternativecontrols.png"},
    {QT_TRID_NOOP("tutorialhintdialog_caption_welcome_to_zadoziva"),
     "/images/tutorialhints/hint_02_welcometozadoziva.png"},
    {QT_TRID_NOOP("tutorialhintdialog_caption_vocation_change"), "/images/tutorialhints/hint_03_vocationknight.png"},
    {QT_TRID_NOOP("tutorialhintdialog_caption_vocation_change"), "/images/tutorialhints/hint_04_vocationpaladin.png"},
    {QT_TRID_NOOP("tutorialhintdialog_caption_vocation_change"), "/images/tutorialhints/hint_05_vocationsorcerer.png"},
    {QT_TRID_NOOP("tutorialhintdialog_caption_vocation_change"), "/images/tutorialhints/hint_06_vocationdruid.png"},
};

}

TTutorialHintDialogController::~TTutorialHintDialogController()
{
    destroyItems();
}

void TTutorialHintDialogController::setHintId(int hintId)
{
    if (hintId < 0 || hintId >= int(std::size(Hints))) {
        caption.clear();
        imagePath.clear();
        return;
    }
    caption = qtTrId(Hints[hintId].caption);
    imagePath = Hints[hintId].imagePath;
    emit displayDataChanged();
}

void TTutorialHintDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/TutorialHintDialog.qml");
}

void TTutorialHintDialogController::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    input::act(pGameAction, this, [this](const input::TGameActionShowTutorialHint& hint) {
        setHintId(hint.hintId);
        if (caption.isEmpty() || imagePath.isEmpty())
            return;
        ensureItemCreated();
        show();
    });
}

}
