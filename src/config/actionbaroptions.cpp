#include "config/actionbaroptions.h"

#include "config/jsonfields.h"

namespace velmo::config {

int TActionBarOptions::getFirstVisibleButton(int bar) const
{
    const auto button = firstVisibleButtons.find(bar);
    return button == firstVisibleButtons.end() ? 0 : button->second;
}

void TActionBarOptions::setFirstVisibleButton(int bar, int button)
{
    if (firstVisibleButtons.count(bar) != 0 && firstVisibleButtons[bar] == button)
        return;
    firstVisibleButtons[bar] = button;
    emit configurationChangedFromUserInput();
}

QJsonObject TActionBarOptions::toJson() const
{
    return {{"firstVisibleButtons", writeValue(firstVisibleButtons)}};
}

void TActionBarOptions::fromJson(const QJsonObject& object)
{
    readValue(object["firstVisibleButtons"], firstVisibleButtons);
}

}
