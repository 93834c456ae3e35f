#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "superstars/Forward.h"
#include "ui/stack/UITabScreen.h"

class InventoryTileScript;

// The hub's first tab: the stats of a superstar, and how to make them better. Improve raises its level, Fill Star fills hollow
// stars, Enhance awakens or evolves it.
class RosterSuperstarDetailsController : public UITabScreen {
    COMPONENT(RosterSuperstarDetailsController, UITabScreen)
public:
    static constexpr char INFO_WRESTLER[] = "wrestler";
    static constexpr char INFO_AUTO_LEVELUP[] = "autoLevelup";

    void Populate(Ptr<ScreenInfo> info) override;
    void Populate(const Ptr<WrestlerItem>& wrestler);
    const Ptr<WrestlerItem>& wrestler() const { return _Wrestler; }

    void UpdateTokenAmounts(); // the player's items have changed
    void ReUpdateFillStarTab();
    bool IsClickedOnImproveTab() const;
    bool IsClickedOnFillStarTab() const;
    bool IsClickedOnEnhanceTab() const;
    void ShowBottomSection(bool shown);
    bool CanBulkLevelUp() const; // more than one level at once

    // For the sequence that shows what has become of a superstar
    const List<Ref<InventoryTileScript>>& TokenTiles() const { return tokenTiles; }
    List<Ref<SceneObject>> GetDuplicatedTokenObj() const; // pictures of the tokens where their tiles are, switched off
    void UpdateRosterInventoryController();               // the roster's copy gets its filled stars, too

    // The player chose to evolve while converting shards: what goes to the server, and what that takes from the shards of others.
    void EvoWrestlerFromConversionPopup(
        const Ptr<WrestlerItem>& mainSS, const Map<std::string, int>& shardData, const Map<Ptr<WrestlerItem>, int>& localShardDeductions);
    void OnClickConvert();

    List<Ref<InventoryTileScript>> tokenTiles;

private:
    Ptr<WrestlerItem> _Wrestler;
};
