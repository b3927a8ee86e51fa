#include "gamewindow/options/buttonbareditor.h"

#include "config/clientoptions.h"
#include "gamewindow/options/optionsearch.h"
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

void TButtonBarEditor::search(const TOptionSearch& search, const QString& captions)
{
    const auto isFound = [&](const TButton& button) {
        return search.finds(captions + describeBarButton(button.button)["open"].toString());
    };
    // Words that the captions have are about all buttons.
    const auto found = search.finds(captions) ? buttons.end() : std::ranges::find_if(buttons, isFound);
    foundRow = found == buttons.end() ? -1 : int(found - buttons.begin());
    emit searched();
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
