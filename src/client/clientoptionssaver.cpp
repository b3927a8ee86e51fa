#include "client/clientoptionssaver.h"

#include "config/clientoptions.h"

namespace velmo::client {

using config::TClientOptions;

TClientOptionsSaver::TClientOptionsSaver(std::shared_ptr<TClientOptions> clientOptions)
    : clientOptions(std::move(clientOptions))
{
    quietTime.setSingleShot(true);
    quietTime.setInterval(std::chrono::seconds(2));
    quietTime.callOnTimeout(this, &TClientOptionsSaver::save);

    const auto saveAfter = [this](auto... changes) {
        (connect(this->clientOptions.get(), changes, &quietTime, qOverload<>(&QTimer::start)), ...);
    };
    saveAfter(&TClientOptions::optionChanged, &TClientOptions::hotkeyOptionsChanged,
              &TClientOptions::clientWindowOptionsChanged, &TClientOptions::chatOptionsChanged,
              &TClientOptions::whiteBlacklistOptionsChanged, &TClientOptions::surveyInvitationOptionsChanged,
              &TClientOptions::buttonBarOptionsChanged, &TClientOptions::characterSelectionControllerOptionsChanged);
    connect(this->clientOptions.get(), &TClientOptions::failedToSaveClientOptions, this,
            [this] { isFailureTold = true; });
}

void TClientOptionsSaver::save()
{
    if (!isFailureTold)
        return clientOptions->save();
    try {
        clientOptions->saveToJsonFile();
        isFailureTold = false;
    } catch (const std::exception& error) {
        qWarning() << "The options still can't be saved:" << error.what();
    }
}

}
