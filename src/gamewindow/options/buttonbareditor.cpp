#include "gamewindow/options/buttonbareditor.h"

#include "config/clientoptions.h"
#include "gamewindow/panels/buttonbarcontroller.h"

namespace velmo::gamewindow {

TButtonBarEditor::TButtonBarEditor(std::shared_ptr<config::TClientOptions> options) : clientOptions(std::move(options))
{
    connect(clientOptions.get(), &config::TClientOptions::buttonBarOptionsChanged, this, &TButtonBarEditor::read);
}

void TButtonBarEditor::keep()
{
    kept = clientOptions->buttonBarOptions();
    read();
}

void TButtonBarEditor::takeBack()
{
    clientOptions->setButtonBarOptions(kept);
}

void TButtonBarEditor::resetTo(const config::TClientOptions& standard)
{
    clientOptions->setButtonBarOptions(standard.buttonBarOptions());
}

QVariantList TButtonBarEditor::getButtons() const
{
    QVariantList described;
    for (const TButton& button : buttons) {
        QVariantMap row = describeBarButton(button.button);
        row["isShown"] = button.isShown;
        described.append(row);
    }
    return described;
}

void TButtonBarEditor::move(int row, int target)
{
    const int last = int(buttons.size()) - 1;
    if (row < 0 || row > last || target < 0 || target > last)
        return;
    const TButton moved = buttons[row];
    buttons.erase(buttons.begin() + row);
    buttons.insert(buttons.begin() + target, moved);
    store();
}

void TButtonBarEditor::show(int row, bool isShown)
{
    if (row < 0 || row >= std::ssize(buttons))
        return;
    buttons[row].isShown = isShown;
    store();
}

void TButtonBarEditor::read()
{
    const std::vector<int>& shown = clientOptions->buttonBarOptions();
    if (!buttons.empty() && shownButtons() == shown)
        return;

    buttons.clear();
    for (const int button : shown)
        buttons.push_back({button, true});
    for (int button = 0; button < config::NumberOfBarButtons; ++button)
        if (std::ranges::find(shown, button) == shown.end())
            buttons.push_back({button, false});
    emit buttonsChanged();
}

void TButtonBarEditor::store()
{
    clientOptions->setButtonBarOptions(shownButtons());
    emit buttonsChanged();
}

std::vector<int> TButtonBarEditor::shownButtons() const
{
    std::vector<int> shown;
    for (const TButton& button : buttons)
        if (button.isShown)
            shown.push_back(button.button);
    return shown;
}

}
