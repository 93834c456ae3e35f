#pragma once
#include "battle/results/PostMatchReveal.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"

class RBEProgressBar_UIBattle_R44;
class RewardEntry;
class Text;
class UITweenController;

// Opens the boxes for which the player has collected loot gems. After matches against people it also counts the health regained.
class PostMatchLootBoxes : public PostMatchReveal {
    COMPONENT(PostMatchLootBoxes, PostMatchReveal)
public:
    struct LootBox {
        RECORD(LootBox)
        Ref<UITweenController> openTween, stuckTween; // the first box that was not earned is stuck
        Ref<Text> label;
        Ref<SceneObject> rewardSpawnPoints;
    };

    Ptr<PostMatchRevealCommand> Create(PostMatchController_r16& controller) override;
    static List<int> GetThresholds(); // loot gems for each box, added up

    Ref<UITweenController> lootBoxesShowTween, lootBoxesHideTween, healthRegenShowTween, healthRegenHideTween;
    List<LootBox> LootBoxes;
    Ref<Text> lootBoxesTitle, healthRegained;
    Ref<RBEProgressBar_UIBattle_R44> mRBEProgressController; // while it is shown there are no boxes
    float healthRegainedDuration = 0.5f, pauseAfterIntro = 1, pauseBetweenLootBoxOpen = 1, pauseBeforeOutro = 1;

private:
    void Populate();
    void FillBoxes(const List<Ptr<RewardEntry>>& loot);
    int HealthRegained() const;
    Routine AnimateHealth();
    void PopulateHealth();

    Ref<PostMatchController_r16> m_panel;
};
