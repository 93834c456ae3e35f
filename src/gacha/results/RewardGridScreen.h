#pragma once
#include "gacha/opening/RewardContainer.h"
#include "gacha/RewardItem.h"
#include "ui/stack/UIScreen.h"

class Text;

// All that was opened, as a grid of containers. Superstars with their skins come first.
// Parameters: "rewards", and the same as "rewardItems"; the entries count where there are no items.
class RewardGridScreen : public UIScreen {
    COMPONENT(RewardGridScreen, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override { OnClickLootButton(); }

    void ClearGachaResult();
    void MenuHideFunc();
    void OnClickRosterButton();
    void OnClickLootButton();
    // What has become of the container that the player chose last.
    void OnSoldOrRecruited(bool isSold, bool isRecruited);

    static inline Ref<RewardContainer> SelectedTile;
    List<Ref<RewardContainer>> mTileScripts;
    bool DataRefreshDone = true; // false while the superstars are fetched again

protected:
    virtual Ref<RewardContainer> MakeTile(const Ptr<RewardEntry>& entry) = 0; // below TileGrid, filled and open
    virtual std::string GetTitle(const ScreenInfo& info) const = 0;

    Ref<SceneObject> TileGrid;
    Ref<Text> GachaBoxName;

private:
    void Populate(const List<Ptr<RewardEntry>>& entries, const List<RewardItem>& items);
    Ref<RewardContainer> AddTile(const Ptr<RewardEntry>& entry);
    void AddPair(const RewardItem& item);
    void RefreshSuperstars();
    void WrestlerUpdated(bool success, const Value& reply);
    void PosterUpdated(bool) { DataRefreshDone = true; }
};
