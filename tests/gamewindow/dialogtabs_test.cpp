#include "gamewindow/dialogtabs.h"

#include <gtest/gtest.h>

using namespace velmo::gamewindow;

namespace {

enum ETab { None, Friends, Teams, Missing };

std::vector<std::string> happened;

class TPage : public IDialogTabPage {
public:
    explicit TPage(std::string name) : name(std::move(name)) {}
    void setGameSession(const std::shared_ptr<velmo::game::IGameSession>&) override {}
    void showDialogTab() override { happened.push_back("show " + name); }
    void hideDialogTab() override { happened.push_back("hide " + name); }

private:
    const std::string name;
};

}

TEST(DialogTabs, HideThePageThatIsLeftBeforeTheNextOneIsShown)
{
    TDialogTabs<ETab> tabs;
    tabs.add(Friends, std::make_unique<TPage>("friends"));
    tabs.add(Teams, std::make_unique<TPage>("teams"));
    const struct {
        ETab wanted, current;
        std::vector<std::string> happens;
    } cases[] = {
        {Friends, Friends, {"show friends"}}, {Teams, Teams, {"hide friends", "show teams"}},
        {Missing, None, {"hide teams"}},      {Teams, Teams, {"show teams"}},
        {None, None, {"hide teams"}},
    };
    for (const auto& [wanted, current, happens] : cases) {
        happened.clear();
        tabs.show(wanted);
        EXPECT_EQ(tabs.current(), current);
        EXPECT_EQ(happened, happens);
    }
}
