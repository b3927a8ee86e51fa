#pragma once

#include "endtoend/runningclient.h"
#include "eventually.h"
#include "whole/localworld.h"

#include <gtest/gtest.h>

/// A fresh installation of the client on its start screen, and a local world in which nobody strolls about. Every
/// warning that reaches the log fails the test, unless the test expects it or it is about a lost window.
class Play : public testing::Test {
protected:
    Play();
    ~Play() override;

    /// Closes the client and starts it again, with the files that it has written.
    void restartClient(QSize windowSize = {1280, 800});
    /// Signs in and plays the character.
    void enterWorld(const QString& character = "Aldric");
    void click(const QString& objectName) const { client->click(client->find(objectName)); }
    /// Returns when the client shows it there.
    localworld::TObjectPointer lay(const QString& type, const localworld::TPosition& field);
    /// Until the client shows all that has come to the field, or gone from it.
    void waitUntilShown(const localworld::TPosition& field);
    /// Types a line wherever the keyboard is, and sends it.
    void say(const QString& words) const;
    /// Allows all warnings that contain these words.
    void expectWarning(const QString& words);

    /// Lets client and world run until the condition holds.
    [[nodiscard]] static bool waitFor(const std::function<bool()>& condition) { return eventually(condition); }
    /// That of the first characters.
    localworld::TWorld& world() { return local.server().world; }
    localworld::TPlayer& aldric() { return *world().character("Aldric"); }

    /// All that the client has logged.
    static QString log();

    localworld::TLocalWorld local;
    TInstallation installation;
    std::optional<TRunningClient> client;
};
