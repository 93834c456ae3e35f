#pragma once
#include "ui/stack/UIScreen.h"

class AudioClip;

// A small present for who has been away for some days. Parameter: "rewardEntries", a List<Ptr<RewardEntry>>.
class ReactivationReward_r42 : public UIScreen {
    COMPONENT(ReactivationReward_r42, UIScreen)
public:
    static constexpr const char* kShortName = "frontEnd_reactivation_r42";

    void CloseAndCheckedReactivation();

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override { CloseAndCheckedReactivation(); }

    Ref<SceneObject> rewardTile, rewardContainer; // a RewardTileScript below each copy
    Ptr<AudioClip> audioShowPopup;
};
