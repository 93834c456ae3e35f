#pragma once
#include "gacha/RewardItem.h"
#include "ui/stack/UIScreen.h"

class GrabbagContainerTileScript;
class Text;

// All that was in some bags, at one glance. Parameters: "rewards", and the same as "rewardItems".
class GrabbagResultController : public UIScreen {
    COMPONENT(GrabbagResultController, UIScreen)
public:
    static constexpr const char* PREFAB_NAME = "frontEnd_grabbag_summary";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Populate(const List<Ptr<RewardEntry>>& entries, const List<RewardItem>& items); // the entries count where there are no items
    void ClearGachaResult();
    void MenuHideFunc();
    void OnClickRosterButton();
    void OnClickLootButton();
    static void OnSoldOrRecruited(bool isSold, bool isRecruited);

    static inline Ref<GrabbagContainerTileScript> SelectedTile;
    List<Ref<GrabbagContainerTileScript>> mTileScripts;
    bool DataRefreshDone = true; // false while the superstars are fetched again

private:
    GrabbagContainerTileScript& AddTile(const Ptr<RewardEntry>& entry);
    void AddPair(const RewardItem& item);
    void WrestlerUpdated(bool success, const Value& reply);
    void PosterUpdated(bool) { DataRefreshDone = true; }

    Ref<SceneObject> TileGrid;
    Ref<GrabbagContainerTileScript> GachaContainerPrefab;
    Ref<Text> GachaBoxName;
};
