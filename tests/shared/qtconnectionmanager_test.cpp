#include "shared/qtconnectionmanager.h"
#include "shared/qtconnectionwrapper.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QSignalSpy>

using namespace velmo::shared;

namespace {

class TListener : public QObject {
public:
    void count() { ++calls; }
    void take(const QString& name) { names.push_back(name); }
    void fail() { throw std::runtime_error("not today"); }

    int calls = 0;
    std::vector<QString> names;
};

}

TEST(QtConnectionManager, EndsItsConnectionsTogether)
{
    QObject sender;
    TListener listener;
    {
        TQtConnectionManager manager;
        manager.follow(&sender, &QObject::objectNameChanged, &listener, &TListener::count);
        manager.follow(&sender, &QObject::objectNameChanged, &listener, [&] { ++listener.calls; });
        sender.setObjectName("a");
        EXPECT_EQ(listener.calls, 2);

        manager.disconnectAll();
        sender.setObjectName("b");
        EXPECT_EQ(listener.calls, 2);

        manager.follow(&sender, &QObject::objectNameChanged, &listener, &TListener::count);
    }
    sender.setObjectName("c");
    EXPECT_EQ(listener.calls, 2) << "destruction disconnects, too";
}

TEST(QtConnectionManager, TakesAnyPointerAndFollowsNobodyForAnEmptyOne)
{
    TQtConnectionManager manager;
    TListener listener;
    const auto follow = [&](const auto& sender) {
        manager.follow(sender, &QObject::objectNameChanged, &listener, &TListener::take);
    };
    const auto shared = std::make_shared<QObject>();
    const auto unique = std::make_unique<const QObject>();
    follow(shared);
    follow(unique.get());
    follow(std::shared_ptr<QObject>());
    follow(static_cast<QObject*>(nullptr));
    shared->setObjectName("a");
    EXPECT_EQ(listener.names, std::vector<QString>{"a"});
}

TEST(QtConnectionManager, LetsTheOthersHearWhatASlotFailsAt)
{
    TQtConnectionManager manager;
    QObject sender;
    TListener listener;
    manager.follow(&sender, &QObject::objectNameChanged, &listener, &TListener::fail);
    manager.follow(&sender, &QObject::objectNameChanged, &listener, &TListener::take);
    sender.setObjectName("a");
    EXPECT_EQ(listener.names, std::vector<QString>{"a"});
}

TEST(QtConnectionWrapper, PassesOnlyTheFirstActivationOnAndLater)
{
    TQtConnectionWrapper wrapper;
    QSignalSpy signal(&wrapper, &TQtConnectionWrapper::signal);
    QObject source;
    wrapper.sourceConnections.follow(&source, &QObject::objectNameChanged, &wrapper,
                                     &TQtConnectionWrapper::onSignalEmitted);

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
