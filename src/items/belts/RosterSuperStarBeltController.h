#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "items/belts/plates/RuneEnums.h"
#include "superstars/Forward.h"

class BeltItem_R39;
class BeltItemDisplayController_R39;
class BeltRuneCurrencyController_R39;
class BeltSlotTileController_R39;
class ButtonSpriteController_R39;
class NonBuffRuneEffectTile_R39;
class PosterTileScript;
class RosterSuperstarHubController;
class Text;

// The belt of the superstar whom the hub shows, with its places, or why there is none; and the ways to belts and runes.
class RosterSuperStarBeltController : public Component {
    COMPONENT(RosterSuperStarBeltController, Component)
public:
    ENUM_IN_CLASS(SsBeltState, Error = 0, FeatureGateLimited, NoBeltEquipped, BeltEquipped)

    void Populate();
    const Ptr<BeltItem_R39>& BeltEquipped() const { return currentBeltEquipped; }
    void ShowBeltItself(bool shown); // or only what it does

    void OnOpenBeltInventoryClicked();
    void OnClickPlates();
    void OnClickSkillRunes() { OnSkillRuneClicked(0); }
    void OnBuffRuneClicked(int slotId); // of the belt; 0 for none of its places
    void OnSkillRuneClicked(int slotId);
    void OnClickPoster(Ref<PosterTileScript> tile);
    void OnBeltCurrencyClicked();
    void OnRuneCurrencyClicked();
    void OnTapQuestionMark();
    void OnClickClose();

    // Parts of the template
    Ref<SceneObject> objNonSSBelt, objSSBeltData, objSkillRuneButton, slotParent, slotTemplate, mCurrentPosterSpawnRoot;
    Ref<Text> labelBeltEquip, lblStatsButton;
    Ref<BeltItemDisplayController_R39> beltItemDisplay;
    Ref<NonBuffRuneEffectTile_R39> beltBonusTile;
    List<Ref<NonBuffRuneEffectTile_R39>> setBonusesTile;
    Ref<SceneObject> bonuses; // their row
    Ref<ButtonSpriteController_R39> imgStrapButton, imgPlateButton, imgSkillRuneButton;
    Ref<SceneObject> mBadgeBeltButton, mBadgeRuneButton, mBadgeSkillRuneButton;
    Ref<BeltRuneCurrencyController_R39> beltCurrencyCtrl, runeCurrencyCtrl;
    Ref<SceneObject> FxEpic, FxLegendary, FxUltimate, FxMythic; // behind the better belts

private:
    Ref<RosterSuperstarHubController> scr() const;
    void ShowButtons();
    void ShowBelt();
    void ShowPoster();
    void UpdateBeltVFX();
    void OnTapSlot(Ref<BeltSlotTileController_R39> tile);
    void OpenRunes(RuneType type, int slotId);

    SsBeltState ssBeltState = SsBeltState::Error;
    Ptr<WrestlerItem> currentWrestler;
    Ptr<BeltItem_R39> currentBeltEquipped;
};
