#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/core/Value.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

#include <optional>

class GachaEventData;
class RewardSources;
class ScrollView;
class ShardsSeekingController_R56;
class TrainersTokenTileController;

// Lists where an item can be won: matches of the campaign, fight cards, tours, contests and loot. Each row leads there.
class RewardRedirectList : public Component {
    COMPONENT(RewardRedirectList, Component)
public:
    // The sources of an item; or, with a superstar, the loot that holds it. With `forceCheckPoster` the sources of the superstar's
    // posters and shards, and the id is that of its group. Returns how many rows there are. The same id again keeps them.
    int Populate(const std::string& itemID, float configureWidth, const Ptr<WrestlerItem>& mCurrentWrestler, bool forceCheckPoster,
        bool ignoreDelChild, bool sendAnalytics);
    void CleanTiles();
    int GetChildCount() const;
    bool IsWaiting() const { return !m_loot.empty(); } // for the server; `rowsCameLate` ends it
    void UpdateScrollerEnableStatus();                 // once the rows have their heights

    Ref<ShardsSeekingController_R56> shardsSeekingPopup; // told when rows come late
    Callback<> rowsCameLate;                             // for other pages

private:
    void AddRow(const Callback<TrainersTokenTileController&>& fill);
    void AddSources(RewardSources sources);
    void PopulateRedirectToGachaScreen(const Ptr<WrestlerItem>& superstar);
    void OnGetGachaDetails(bool ok, const Value& details);

    Ref<SceneObject> linkRoot;
    Ref<ScrollView> scroller; // may be missing
    Ref<SceneObject> prefabTile;
    float m_rowWidth = -1; // at least; -1: as the template has it
    bool m_sendsReports = false;
    std::optional<std::string> m_itemID; // of the last build
    List<Ptr<GachaEventData>> m_loot;    // waits for its details
};
