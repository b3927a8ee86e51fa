#include "shared/qtconnectionmanager.h"
#include "shared/qtconnectionwrapper.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QSignalSpy>

using namespace shared;

TEST(QtConnectionManager, EndsItsConnectionsTogether)
{
    QObject sender;
    int calls = 0;
    const auto connection = [&] { return QObject::connect(&sender, &QObject::objectNameChanged, [&] { ++calls; }); };
    {
        TQtConnectionManager manager;
        manager.addConnection(connection());
        manager.addConnection(connection());
        sender.setObjectName("a");
        EXPECT_EQ(calls, 2);

        manager.disconnectAll();
        sender.setObjectName("b");
        EXPECT_EQ(calls, 2);

        manager.addConnection(connection());
    }
    sender.setObjectName("c");
    EXPECT_EQ(calls, 2) << "destruction disconnects, too";
}

TEST(QtConnectionWrapper, PassesOnlyTheFirstActivationOnAndLater)
{
    TQtConnectionWrapper wrapper;
    QSignalSpy signal(&wrapper, &TQtConnectionWrapper::signal);
    QObject source;
    wrapper.sourceConnections.addConnection(
        QObject::connect(&source, &QObject::objectNameChanged, &wrapper, &TQtConnectionWrapper::onSignalEmitted));

    const auto activate = [&] { source.setObjectName(source.objectName() + "x"); };
    const auto signalsAfterTurn = [&] {
        QCoreApplication::processEvents();
        return signal.count();
    };

    activate();
    activate();
    EXPECT_EQ(signal.count(), 0);
    EXPECT_EQ(signalsAfterTurn(), 1);
    activate();
    EXPECT_EQ(signalsAfterTurn(), 1);

    wrapper.reset();
    activate();
    EXPECT_EQ(signalsAfterTurn(), 2);

    // What the old session still had to say must not reach the new one's owner.
    wrapper.reset();
    activate();
    wrapper.reset();
    EXPECT_EQ(signalsAfterTurn(), 2);
}
