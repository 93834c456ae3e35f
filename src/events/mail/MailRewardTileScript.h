#pragma once
#include "events/mail/MailBaseTileScript.h"

class MailRewardController_R34;
class MailRewardTileCell;

// A mail that brings rewards, with the first of them.
class MailRewardTileScript : public MailBaseTileScript {
    COMPONENT(MailRewardTileScript, MailBaseTileScript)
public:
    static constexpr int kTiles = 4;

    using MailBaseTileScript::Populate;
    void Populate(const Ptr<MailRewardTileCell>& row, const Ref<MailRewardController_R34>& controller);
    void OnClicked() override; // opens the letter
    void OnClaimClicked();
    void OnCheckMarkClicked();

    Ref<SceneObject> RewardGrid, PrefabRewardItem;
    Ref<SceneObject> ClaimButtonGroup, claimedMark;
    Ref<SceneObject> RewardGradientCover; // over the last tile: there may be more

private:
    Ptr<MailRewardTileCell> cell;
    Ref<MailRewardController_R34> mailRewardController;
};
