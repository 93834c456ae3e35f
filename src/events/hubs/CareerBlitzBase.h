#pragma once
#include "events/hubs/EventBase_R46.h"

class FightCard;

// The tile of a fight card: how many of its battles are left, and how long it runs.
class CareerBlitzBase : public EventBase_R46 {
    COMPONENT(CareerBlitzBase, EventBase_R46)
public:
    void Populate(const Ptr<FightCard>& card);
    virtual void OnTap() {}
    void OnGBRewardTap();
    void OnFocusScreen() override;
    static int GetGBRemainingNode(const FightCard& card); // -1 without a map

    Ref<Text> txtNumBattlesLeft;
    Ref<SceneObject> infoGroup, BossFightSection;
    Ptr<FightCard> fightCard;

protected:
    virtual void SetLockPanel() {}
    virtual bool TakeBadge() { return false; }

private:
    void Refresh();
};
