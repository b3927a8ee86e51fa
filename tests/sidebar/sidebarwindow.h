#pragma once

#include "config/characterconfigurationmanager.h"
#include "config/installation.h"
#include "config/sidebaroptions.h"
#include "gallery/showndocument.h"
#include "gamewindow/sidebar/sidebarmanager.h"
#include "testsession.h"

/// A window with sidebars, and a session that has nothing but a character's options.
class SidebarWindow : public testing::Test {
protected:
    ~SidebarWindow() override
    {
        sidebars.reset();
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }

    std::shared_ptr<TTestSession> makeSession() const
    {
        auto made = std::make_shared<TTestSession>();
        made->rampUpFinished = false;
        made->sidebarOptions = std::make_shared<velmo::config::TSidebarOptions>();
        made->characterConfigurationManager = std::make_shared<velmo::config::TCharacterConfigurationManager>(
            installation.files,
            std::vector<std::shared_ptr<velmo::config::ICharacterConfigurationBase>>{made->sidebarOptions});
        return made;
    }

    /// Where a point of the item lies in the window.
    static QPoint at(const QQuickItem* item, int x, int y) { return item->mapToScene(QPointF(x, y)).toPoint(); }

    /// Leaves the button down.
    void carry(QPoint from, QPoint to)
    {
        QTest::mousePress(&window.view, Qt::LeftButton, {}, from);
        for (int step = 1; step <= 10; ++step)
            QTest::mouseMove(&window.view, from + (to - from) * step / 10);
    }

    void drag(QPoint from, QPoint to, Qt::KeyboardModifiers modifiers = {})
    {
        carry(from, to);
        QTest::mouseRelease(&window.view, Qt::LeftButton, modifiers, to);
        QCoreApplication::processEvents();
    }

    TInstallation installation;
    TShownDocument window{QByteArray(R"(
        import "qrc:/qml"
        Item {
            width: 800
            height: 400
            Row { id: left; objectName: "left"; height: parent.height }
            Row { objectName: "right"; anchors.right: parent.right; height: parent.height; layoutDirection: Qt.RightToLeft }
            SidebarManager { objectName: "leftButtons"; position: "left"; x: 380 }
            SidebarManager { objectName: "rightButtons"; position: "right"; x: 400 }
        })")};
    std::shared_ptr<velmo::gamewindow::TSidebarManager> sidebars = std::make_shared<velmo::gamewindow::TSidebarManager>(
        window.view.engine(), window.find("right"), window.find("rightButtons"), window.find("left"),
        window.find("leftButtons"));
};
