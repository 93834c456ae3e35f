#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "ui/popups/UIToolTipScreen.h"

class BossItem;
class Image;
class Text;

// The highest boss that the player has beaten with each style.
class BossStyleLevels : public Component {
    COMPONENT(BossStyleLevels, Component)
public:
    void Show();

private:
    List<Ref<Text>> levels; // by SuperstarStyleType
};

// What beating a boss with one style gives once.
class FBRoomOTRTooltipTile_R53 : public Component {
    COMPONENT(FBRoomOTRTooltipTile_R53, Component)
public:
    void Populate(const std::string& reward, bool isClaimed); // "SoftCurrency:500"; anything else: none

private:
    Ref<Image> icon;
    Ref<Text> m_RewardAmount_txt;
    Ref<SceneObject> m_RewardPart, m_ClaimedRewardCheckMark_go;
};

// The four of a boss, on the form for a new room and in a bubble.
class BossRewardsOnce : public Component, public UIToolTipScreen {
    COMPONENT(BossRewardsOnce, Component)
public:
    void Show(const BossItem& boss);
    void Populate(Ptr<ScreenInfo> info) override; // with the "boss"

private:
    List<Ref<FBRoomOTRTooltipTile_R53>> tiles; // by SuperstarStyleType
};
