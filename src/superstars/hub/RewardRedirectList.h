#pragma once
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class ShardsSeekingController_R56;

// Lists where an item can be won: matches of the campaign, fight cards, tours, contests and loot. Each row leads there.
class RewardRedirectList : public Component {
    COMPONENT(RewardRedirectList, Component)
public:
    // The sources of an item; or, with a superstar, the loot that holds it. With `forceCheckPoster` the sources of the superstar's
    // posters and shards, and the id is that of its group. Returns how many rows there are. The same id again changes nothing.
    int Populate(const std::string& itemID, float configureWidth, const Ptr<WrestlerItem>& mCurrentWrestler, bool forceCheckPoster,
        bool ignoreDelChild, bool sendAnalytics);
    void CleanTiles(); // the id is still remembered
    int GetChildCount() const;
    void UpdateScrollerEnableStatus(); // once the rows have their heights

    Ref<ShardsSeekingController_R56> shardsSeekingPopup; // told when rows come late
};
