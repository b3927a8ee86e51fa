#pragma once

#include "config/installation.h"

#include <QRect>

/// The client in an installation of its own, played by a script. The test program itself is the client: it is linked
/// into the installation and started there, with what the player does in its environment.
class TPlayedClient {
public:
    struct TRun {
        int exitCode = -1;
        /// Of the window when it was opened.
        QRect geometry;
        QByteArray output;
    };

    TPlayedClient();

    /// Opens the client, lets the player do something, closes the window and waits for the end.
    TRun run(const QByteArray& action = {}, const QStringList& arguments = {"--unknown-option", "stray"}) const;

    TInstallation installation;
};

bool isPlayedClient();
int playClient(int argc, char** argv);
