#include "endtoend/play.h"
#include "world/world.h"

#include <QQuickItem>

namespace {

class Reporting : public Play {
protected:
    Reporting() { enterWorld(); }

    void findInServerLog(const QString& words)
    {
        client->click(client->find("chatTab Server Log"));
        client->findText(words, client->find("chatOutput"));
    }
};

}

TEST_F(Reporting, AStatementIsReportedAndConfirmed)
{
    client->type("*Tilda* hi");
    client->press(Qt::Key_Return);
    client->click(client->findText("Tilda [", client->find("chatOutput")), Qt::RightButton);
    client->clickText("Report statement");
    client->findText("Step 1 of 3");
    client->typeAhead("tell");
    client->findText("telephone number");
    client->picture("report-reason");

    client->press(Qt::Key_Return);
    client->type("She lives at <b>12</b> Quay Lane.");
    client->findText("267 characters left");
    client->picture("report-details");

    client->click(client->find("onward"));
    client->findText("Step 3 of 3");
    client->picture("report-check");
    EXPECT_TRUE(waitFor([&] {
        client->press(Qt::Key_Return);
        return !client->showsText("Step 3 of 3");
    }));
    findInServerLog("Your report has reached the wardens");
}

TEST_F(Reporting, APlaceIsReportedFromTheMap)
{
    client->click(client->pointOf({1083, 1078, 7}), Qt::RightButton, Qt::ControlModifier);
    client->clickText("Report this place");
    client->findText("Map", client->find("classification"));
    client->type("The cobbles are upside down.");
    client->picture("report-bug");
    client->clickText("Send");
    findInServerLog("Thank you for telling us");
}
