#pragma once
#include "factions/feud/FeudPrizes.h"
#include "ui/stack/UIScreen.h"

class Image;
class Text;

// What a tier of ranks brings: a trophy for the best three, and rewards.
class FactionFeudLeaderboardTrophyTileScript : public Component {
    COMPONENT(FactionFeudLeaderboardTrophyTileScript, Component)
public:
    void Populate(const FeudPrizes::Tier& tier, bool isOwn); // once

    Ref<Text> title, boostText;
    Ref<Image> trophy;
    Ref<SceneObject> trophyRoot, myFactionFlag, rewards, rewardTilePrefab;
};

// All prizes of a feud, with the tier in which the player's faction stands.
class FactionFeudPrizePopupController : public UIScreen {
    COMPONENT(FactionFeudPrizePopupController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    Ref<SceneObject> grid, rowTemplate, empty;
};
