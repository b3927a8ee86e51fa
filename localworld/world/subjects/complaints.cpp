#include "world/world.h"

namespace localworld {

/// Reports of bugs and of broken rules are confirmed; nobody reads them here.
void addComplaints(TWorld& world)
{
    world.on(EFromClient::BugReport, [](TRequest& request) {
        request.player.tell(ETextMode::Event, "Thank you for telling us of this fault.");
    });
    world.on(EFromClient::RuleViolationReport, [](TRequest& request) {
        request.player.tell(ETextMode::ReportConfirmation, "Thank you. Your report has reached the wardens.");
    });
}

}
