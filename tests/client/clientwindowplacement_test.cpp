#include "client/clientwindowplacement.h"
#include "config/clientoptions.h"
#include "config/installation.h"

#include <gtest/gtest.h>
#include <QGuiApplication>
#include <qpa/qplatformscreen.h>
#include <qpa/qwindowsysteminterface.h>
#include <QScreen>
#include <QWindow>

using namespace velmo::config;

namespace {

/// Stands beside the others.
class TSecondScreen : public QPlatformScreen {
    QString name() const override { return "second"; }
    QRect geometry() const override { return {5000, 0, 1920, 1080}; }
    int depth() const override { return 32; }
    QImage::Format format() const override { return QImage::Format_RGB32; }
    QList<QPlatformScreen*> virtualSiblings() const override
    {
        return {QGuiApplication::primaryScreen()->handle(), const_cast<TSecondScreen*>(this)};
    }
};

}

TEST(ClientWindowPlacement, MaximizesOnTheScreenWhereTheWindowWasLast)
{
    auto* const second = new TSecondScreen;
    QWindowSystemInterface::handleScreenAdded(second);
    const TInstallation installation;
    const auto options = std::make_shared<TClientOptions>(installation.files);

    const struct {
        QPoint stored, placed;
    } cases[] = {
        {{30, 40}, {5020, 20}},   // on the first screen
        {{6600, 40}, {6600, 40}}, // mostly beyond the edge of the second
    };
    for (const auto& c : cases) {
        options->setClientWindowOptions({.screenName = "second",
                                         .x = c.stored.x(),
                                         .y = c.stored.y(),
                                         .width = 700,
                                         .height = 500,
                                         .isMaximized = true});
        QWindow window(second->screen());
        const velmo::client::TClientWindowPlacement placement(window, options);
        EXPECT_EQ(window.geometry(), QRect(c.placed, QSize(700, 500)));
    }
    QWindowSystemInterface::handleScreenRemoved(second);
}
