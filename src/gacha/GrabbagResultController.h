#pragma once
#include "gacha/results/RewardGridScreen.h"

class GrabbagContainerTileScript;

// All that was in some bags, at one glance.
class GrabbagResultController : public RewardGridScreen {
    COMPONENT(GrabbagResultController, RewardGridScreen)
public:
    static constexpr const char* PREFAB_NAME = "frontEnd_grabbag_summary";

protected:
    Ref<RewardContainer> MakeTile(const Ptr<RewardEntry>& entry) override;
    std::string GetTitle(const ScreenInfo& info) const override;

private:
    Ref<GrabbagContainerTileScript> GachaContainerPrefab;
};
