#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"

class Image;
class LootGemIcon_R50;
class Sprite;
class Text;

// Counts the loot gems of a battle towards its three boxes.
class LootGemCounter_R50 : public Singleton<LootGemCounter_R50> {
    COMPONENT(LootGemCounter_R50, Singleton<LootGemCounter_R50>)
public:
    static int GetEarnedLootCount() { return GetEarnedLootCountForTeam(0); }
    static int GetEarnedLootCountForTeam(int team); // 0 without a battle
    static int GetEarnedLootCountForNumDestroyedLootGems(int gems);

    void OnLootGemCountUpdate(int count);                 // of the user's team
    Ref<LootGemIcon_R50> GetNextLootGemTarget(int) const; // to which loot gems fly; none without a battle
    bool IsAlmostEnoughLootGem() const;                   // one gem is missing for the next box
    void ShowFixLabel();                                  // lays its text out once more

    List<Ref<LootGemIcon_R50>> lootGemIcons; // one for each box
    Ref<LootGemIcon_R50> mainLootGemIcon;
    Ref<Text> counterLabel;
    Ref<Image> lootIcon, countGlow;
    Ptr<Sprite> goldLootSprite;

    void OnCreated() override;

private:
    int m_count = -12345; // until the first update
};

using LootGemCounter = LootGemCounter_R50; // how popups know it
