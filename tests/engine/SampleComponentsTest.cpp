// Three components as a feature's author writes them, each with its class, its description and its code; in the game the
// first part stands in a header. They show that the engine's forms work together.
#include "engine/animation/Animator.h"
#include "engine/core/Routine.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/SendMessage.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "tests/support/ScreenTest.h"

// ---- A banner that comes, stays for a while and goes.

class WinBanner : public Component {
    COMPONENT(WinBanner, Component)
public:
    void Show(const std::string& winner);
    bool IsShown() const { return bool(m_show); }

    Ref<Text> title;
    Event<> onGone;

private:
    Routine Run(std::string winner);
    RoutineHandle m_show;
};

DESCRIBE(WinBanner) { FIELDS(title) }

void WinBanner::Show(const std::string& winner)
{
    m_show.Stop();
    m_show = StartRoutine(Run(winner));
}

Routine WinBanner::Run(std::string winner)
{
    title->SetText(winner + " wins!");
    co_await Seconds(1.5);
    title->SetText("");
    onGone();
}

// ---- A tile of a list.

class RewardTile : public Component {
    COMPONENT(RewardTile, Component)
public:
    void SetReward(const std::string& name, int amount);
    void OnClickClaim();

    Ref<Text> nameText, amountText;
    Ref<Button> claimButton;
    Callback<RewardTile&> onClaimed;
};

DESCRIBE(RewardTile)
{
    FIELDS(nameText, amountText, claimButton)
    BUTTONS(OnClickClaim)
}

void RewardTile::SetReward(const std::string& name, int amount)
{
    nameText->SetText(name);
    amountText->SetText(std::to_string(amount));
}

void RewardTile::OnClickClaim()
{
    claimButton->SetInteractable(false);
    onClaimed(*this);
}

// ---- The screen that shows them.

class RewardScreen : public Component {
    COMPONENT(RewardScreen, Component)
public:
    void OnFirstFrame() override;
    void ChangedLanguage() { balance->SetText("0 Münzen"); }

    Ref<Text> balance;
    Ref<SceneObject> tiles;
    Ref<RewardTile> tilePrefab;
    Ref<WinBanner> banner;

private:
    void OnClaimed(RewardTile& tile);
};

DESCRIBE(RewardScreen)
{
    TEMPLATE("Prefabs/UI_Rewards");
    LOOK("Screen");
    FIELDS(balance, tiles, tilePrefab, banner)
    OPERATIONS(ChangedLanguage)
}

void RewardScreen::OnFirstFrame()
{
    for (const char* name : {"Gold", "Tokens"}) {
        Ref<RewardTile> tile = Instantiate(tilePrefab, tiles);
        tile->SetReward(name, 5);
        tile->onClaimed = Bind(this, &RewardScreen::OnClaimed);
    }
}

void RewardScreen::OnClaimed(RewardTile& tile)
{
    banner->Show(tile.nameText->GetText());
    DestroySoon(&tile.GetObject());
}

class SampleComponentsTest : public ScreenTest {};

TEST_F(SampleComponentsTest, AScreenOpensIsPressedAndCloses)
{
    Ref<SceneObject> screen = Instantiate(Template::Load("Prefabs/UI_Rewards"), canvas);
    Frames(2);
    Ref<RewardScreen> rewards = screen->GetComponent<RewardScreen>();
    ASSERT_EQ(rewards->tiles->ChildCount(), 2);

    rewards->tiles->GetChild(1).GetComponentBelow<Button>()->Click();
    EXPECT_EQ(rewards->tiles->ChildCount(), 1);
    EXPECT_EQ(rewards->banner->title->GetText(), "Tokens wins!");
    Seconds(1.6);
    EXPECT_FALSE(rewards->banner->IsShown());

    SendMessageToAll("ChangedLanguage");
    EXPECT_EQ(rewards->balance->GetText(), "0 Münzen");

    rewards->banner->Show("Nobody");
    DestroySoon(screen);
    Frames(1);
    EXPECT_FALSE(screen || rewards);
}
