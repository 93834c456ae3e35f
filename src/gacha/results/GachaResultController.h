#pragma once
#include "gacha/results/RewardGridScreen.h"

class GachaContainerTileScript;

// What a pull has brought, on a grid. With "IsInventory" or "IsSBG" among the parameters it was no pull from the loot list.
class GachaResultController : public RewardGridScreen {
    COMPONENT(GachaResultController, RewardGridScreen)
public:
    static constexpr const char* PREFAB_NAME = "frontEnd_gacha_result";

    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    bool isSBG = false;

protected:
    Ref<RewardContainer> MakeTile(const Ptr<RewardEntry>& entry) override;
    std::string GetTitle(const ScreenInfo& info) const override;

private:
    Ref<GachaContainerTileScript> GachaContainerPrefab;
};
