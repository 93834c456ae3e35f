#pragma once
#include "engine/core/Map.h"
#include "gacha/loot/GachaRewardTileData.h"
#include "ui/popups/PopupContentScreen.h"

class GachaEventStatus;
class GachaRewardTileScript;
class InventoryItem;
class ToolTipInfoController_r25;
class ZQXText;

// Everything that an event can bring in the player's league, the best first, and how likely it is.
//
//     QueuePush("frontEnd_gacha_table", New<ScreenInfo>(ScreenInfo{{GachaLootTableController_r7::GACHA_EVENT, status}}));
class GachaLootTableController_r7 : public PopupContentScreen {
    COMPONENT(GachaLootTableController_r7, PopupContentScreen)
public:
    using Row = Ptr<GachaRewardTileData>;
    using Rewards = List<Ptr<RewardEntry>>;
    static constexpr const char* GACHA_EVENT = "gachaEvent";

    static int GetFeaturedWrestlerOrder(std::string_view groupID); // among those whom the shown event advertises; -1 for others

    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void CloseScreen() override;
    void OnFocus() override;
    void OnRewardClicked(Ref<GachaRewardTileScript> tile);

    Ref<ZQXText> subtitle, expirationTime;
    Ref<MultiViewScrollerController> multiScrollerController;
    Ref<SceneObject> expirationTimeGroup, infoButton;
    Ref<ToolTipInfoController_r25> toolTipInfo;

private:
    void Populate();
    void CacheFeaturedWrestlerOrder();
    void AddTier(GachaRewardTileData::DisplayTier tier, const Rewards& rewards);
    void AddHeader(const std::string& title);
    void PopulateWrestlerPosterRewardTile(const Rewards& posters);
    void PopulateOtherItemRewardTileData(const Rewards& rewards, GachaRewardType type);
    void PopulateShardRewardTileData(const Rewards& shards);
    void PopulateNormalReward(const Ptr<RewardEntry>& reward, GachaRewardType type);
    void CreateDoubleRewardTile(const Rewards& pair, GachaRewardType type, GachaCellIndexInGroup place);
    static Row GroupGachaRewardTileData(const List<Row>& rows, GachaRewardType type, const RewardEntry& reward);
    void PopulateGachaRewardTileUI(Ref<ScrollerTileCellView> cell, Ptr<ScrollerDataBase> row, Ref<SceneObject> object);
    void ShowTimeLeft();

    static Map<std::string, int> featuredWrestlerOrder; // by superstar group
    Ptr<GachaEventStatus> gachaEvent;
    bool mButtonActive = true; // no reward was tapped since this screen is on top
    List<Row> _lstData;
};
