#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class BeltItem_R39;
class BeltItemDisplayController_R39;
class BeltRuneCurrencyController_R39;
class BeltSlotTileController_R39;
class Button;
class RosterSuperstarHubController;
class Text;

// The belt of the superstar whom the hub shows, with its places, or why there is none; and the ways to belts and runes.
class RosterSuperStarBeltController : public Component {
    COMPONENT(RosterSuperStarBeltController, Component)
public:
    void Populate();

    void OnOpenBeltInventoryClicked();
    void OnClickPlates();
    void OnClickSkillRunes();
    void OnClickClose();
    void OnTapQuestionMark();
    void OnChangeBeltStatsStateClicked(); // shows or hides all that the belt does

    // Parts of the template
    Ref<SceneObject> objNonSSBelt, objSSBeltData, objStats, objSkillRuneButton, slotParent, slotTemplate, mCurrentPosterSpawnRoot;
    Ref<Text> labelBeltEquip, lblStatsButton, labelStats;
    Ref<BeltItemDisplayController_R39> beltItemDisplay;
    Ref<Button> strapButton, plateButton, skillRuneButton;
    Ref<SceneObject> mBadgeBeltButton, mBadgeRuneButton, mBadgeSkillRuneButton;
    List<Ref<BeltRuneCurrencyController_R39>> currencies;

private:
    Ref<RosterSuperstarHubController> Hub() const;
    void ShowBelt();
    void ShowPoster();
    void ShowStats();
    void OnTapSlot(Ref<BeltSlotTileController_R39> tile);

    Ptr<WrestlerItem> currentWrestler;
    Ptr<BeltItem_R39> currentBeltEquipped;
    bool isStatsShown = false;
};
