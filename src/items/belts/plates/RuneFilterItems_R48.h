#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/plates/RuneEnums.h"

class Image;
class Sprite;
class Text;

// One thing to look for among runes, on or off.
class RuneFilter_StatItem_R48 : public Component {
    COMPONENT(RuneFilter_StatItem_R48, Component)
public:
    void Populate(
        const Ptr<Sprite>& picture, const std::string& title, Callback<bool> onClick, bool isMove = false, bool isDefense = false);
    void OnClick(); // tells the new state
    void SetState(bool active);
    bool IsActive() const { return isActive; }

    Ref<Image> background, icon, fillImage, defenseIcon; // the last two lie on the picture
    Ref<Text> textTitle;
    List<Ptr<Sprite>> backgroundSprites; // off, on
    Color activeColor{1, 1, 1, 1}, inactiveColor{1, 1, 1, 140 / 255.0f};

protected:
    virtual Ptr<Sprite> Background() const { return isActive ? backgroundSprites[1] : backgroundSprites[0]; }
    void UpdateUI();
    bool isActive = false;
    Callback<bool> onClick;
};

// The same for a rarity, in its colour.
class RuneFilter_RarityItem_R48 : public RuneFilter_StatItem_R48 {
    COMPONENT(RuneFilter_RarityItem_R48, RuneFilter_StatItem_R48)
public:
    void Populate(RuneRarity rarity, const std::string& title, Callback<bool> onClick);
    List<Ptr<Sprite>> activeBackgroundList, inactiveBackgroundList; // by rarity

private:
    Ptr<Sprite> Background() const override { return (isActive ? activeBackgroundList : inactiveBackgroundList)[size_t(index)]; }
    int index = 0; // of the rarity
};

// The same for a rarity of belts.
class RuneFilter_BeltRarityItem_R48 : public Component {
    COMPONENT(RuneFilter_BeltRarityItem_R48, Component)
public:
    void Populate(BeltRarity which);
    virtual void OnClick();
    bool IsActive() const { return isActive; }

    Ref<Text> textRarity;
    Ref<Image> background;
    List<Ptr<Sprite>> backgroundSprites; // off, on

private:
    BeltRarity rarity = BeltRarity::Common;
    bool isActive = false;
};

// The same with something to tell about it.
class RuneFilter_OffenseItem_R48 : public RuneFilter_BeltRarityItem_R48 {
    COMPONENT(RuneFilter_OffenseItem_R48, RuneFilter_BeltRarityItem_R48)
public:
    void Populate(BeltRarity which, Callback<> info);
    void OnClick() override;

private:
    Callback<> onInfoClick;
};
