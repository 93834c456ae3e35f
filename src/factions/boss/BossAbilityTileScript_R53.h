#pragma once
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class BossAbilityItem;
class Image;
class Text;

// A move of the boss. A tap tells what it does, with the numbers of the boss who is shown, and from which one on it comes.
class BossAbilityTileScript_R53 : public Component {
    COMPONENT(BossAbilityTileScript_R53, Component)
public:
    virtual void Populate(const Ptr<BossAbilityItem>& item, int bossLevel);
    void OnClickAbility();

protected:
    virtual std::string DescribeLevel() const;

    Ptr<BossAbilityItem> ability;

private:
    int m_bossLevel = 1;
    Ref<Image> icon;
};

// With its name, in a room: there the level is known.
class FBRoomSlideBossAbilityTile_R53 : public BossAbilityTileScript_R53 {
    COMPONENT(FBRoomSlideBossAbilityTile_R53, BossAbilityTileScript_R53)
public:
    void Populate(const Ptr<BossAbilityItem>& item, int bossLevel) override;

protected:
    std::string DescribeLevel() const override { return {}; }

private:
    Ref<Text> m_AbilityDesc_img;
};
