#pragma once
#include "gacha/opening/RevealRewardEntryController.h"

// What a card of a social box has held. It is used again for every card.
class RevealRewardEntryController_r32 : public RevealRewardEntryController {
    COMPONENT(RevealRewardEntryController_r32, RevealRewardEntryController)
public:
    void PopulateR32(const Ref<CardPackController>& cardPack, const RewardItem& rewardItem, int itemQuantity);
    void ResetState();
    RevealRewardEntryMode RevealMode() const { return revealMode; }

    List<Ref<SceneObject>> objectsToReset; // their tweens bring them back
    Ref<Text> colorTpQuantityText, normalItemQuantityText;

protected:
    void UpdateRewardEntryUI(const RewardEntry& entry, const Ref<Image>& icon) override;
    Routine PlayNewMainItemOnly(bool isSkipped) override;
    Routine PlayDuplicateMainItem(bool isSkipped) override;
    Routine PlayDuplicateSuperStarR29(bool isSkipped) override;

private:
    Routine CountShards(int points);

    int _cachedQuantity = -1;
};
