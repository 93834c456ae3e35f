#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

class Button;
class Image;
class PageSelectedManager_R44;
class RBEEventData;
class RBEEventTile_R44;
class RBEUser;
class Text;

// A way on from a contest. Closed as long as the player may not take part.
class RBEInfoButton_R44 : public Component {
    COMPONENT(RBEInfoButton_R44, Component)
public:
    void OnDiableButton(bool disabled);

    Ref<SceneObject> disableOverlayButton;
    Ref<Button> buttonComponent;
};

// The head of a contest's screen: its tile, and the ways to milestones, ranks, prizes and loot. One that feeds another also tells what
// it has brought there, and has arrows to its neighbours.
class RBEEventInfoTile_R44 : public Component {
    COMPONENT(RBEEventInfoTile_R44, Component)
public:
    void Populate(const Ptr<RBEEventData>& event, const Ptr<RBEEventData>& parent); // the second may be none
    void SetSelectPage(int count, int current);
    void SetSelectPageCallback(Callback<> next, Callback<> previous);

    void OnClickRBEMilestone();
    void OnClickRBELeaderboard();
    void OnClickBlog();
    void OnClickPrizeWall();
    void OnClickLoot();
    void OnClickNextPage();
    void OnClickPreviousPage();

    // Parts of the template
    Ref<RBEEventTile_R44> eventTile;
    Ref<Text> milestoneCount, userRank, earnPoint;
    Ref<Image> earnPointIcon;
    Ref<SceneObject> earnPointGroup; // what its milestones pay for the larger contest
    Ref<SceneObject> BadgeMilestoneIcon, BadgeRankIcon, BadgePrizeIcon, BadgeLootIcon, arrowButtonGroup;
    Ref<SceneObject> blogButton;
    Ref<PageSelectedManager_R44> pageSelect;
    Ref<RBEInfoButton_R44> milestoneButton, leaderboardButton, prizewallButton, lootButton;

private:
    void ShowEarned(const Ptr<RBEEventData>& parent);
    void ShowBadges();

    Ptr<RBEEventData> mEvent;
    Ptr<RBEUser> user;
    Callback<> nextRBECallback, previousRBECallback;
};
