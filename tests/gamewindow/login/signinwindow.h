#pragma once

#include "assets/assetsfolder.h"
#include "assets/assetsloading.h"
#include "eventually.h"
#include "game/premiumtimestorage.h"
#include "gamewindow/dialogwindow.h"
#include "gamewindow/frame/gamewindowcontroller.h"
#include "gamewindow/login/authenticationprocesscontroller.h"
#include "web/webservices.h"

/// The start screen with the login behind it, against the web services of the local world.
class SignInWindow : public DialogWindow {
protected:
    using TGameWindow = velmo::gamewindow::TGameWindowController;
    using TLogin = velmo::authentication::TAuthenticationProcessController;

    SignInWindow()
    {
        view.setResizeMode(QQuickView::SizeRootObjectToView);
        view.resize(1280, 800);
        clock->milliseconds = QDateTime::currentMSecsSinceEpoch();
        web.login.worlds = {{"Emberlake", 1001, 1002}, {"Silverfen", 2001, 2002}};

        gameWindow.createGameWindow();
        gameWindow.switchToStartScreen();
        login = velmo::authentication::createAuthenticationProcessController(
            options, premium, assets.assetManager, clock, view.engine(), gameWindow.findDialogPlaceholder(),
            web.loginUrl());
        QObject::connect(&gameWindow, &TGameWindow::loginRequested, login.get(), &TLogin::requestLoginWithCredentials);
        QObject::connect(login.get(), &TLogin::authenticatedChanged, &gameWindow, &TGameWindow::onAuthenticatedChanged);
    }

    /// The document of the dialog that is seen.
    QQuickItem* dialog() const
    {
        for (QQuickItem* shield : gameWindow.findDialogPlaceholder()->childItems())
            for (QQuickItem* content : shield->findChild<QQuickItem*>("placeholder")->childItems())
                if (content->isVisible())
                    return content;
        return nullptr;
    }

    testing::AssertionResult shows(const char* captionKey) const
    {
        const auto caption = [this] { return dialog() ? dialog()->property("caption").toString() : "no dialog"; };
        if (eventually([&] { return caption() == qtTrId(captionKey); }))
            return testing::AssertionSuccess();
        return testing::AssertionFailure() << caption().toStdString();
    }

    bool isBackAtTheMask() const
    {
        return eventually([this] {
            return !dialog() && !login->isRunning() && QByteArray::fromStdString(window.focus()).endsWith("TextField");
        });
    }

    void enter(const char* text)
    {
        window.press(Qt::Key_A, Qt::ControlModifier);
        window.type(text);
        window.press(Qt::Key_Return);
    }

    void signIn(const char* email, const char* password = "lantern")
    {
        ASSERT_TRUE(isBackAtTheMask());
        window.find("passwordTextField")->setProperty("text", "");
        window.find("eMailAddressTextField")->forceActiveFocus();
        enter(email);
        enter(password);
    }

    localworld::TWebServices web;
    TAssetsFolder assetsFolder;
    TAssetsLoading assets{assetsFolder.files()};
    std::shared_ptr<TManualClock> clock = std::make_shared<TManualClock>();
    std::shared_ptr<velmo::game::TPremiumTimeStorage> premium =
        std::make_shared<velmo::game::TPremiumTimeStorage>(clock);
    TGameWindow gameWindow{view.engine(),          options, window.root(), filters, web.hintsUrl(),
                           web.clientServiceUrl(), clock};
    std::shared_ptr<TLogin> login;
};
