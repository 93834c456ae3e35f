#pragma once
#include "engine/core/List.h"
#include "superstars/Forward.h"
#include "superstars/hub/EnhanceInfo.h"
#include "ui/stack/UIScreen.h"

class Text;

// Tells what the next awakening or evolution of a superstar unlocks.
class RosterSuperstarEnhancePopupController : public UIScreen {
    COMPONENT(RosterSuperstarEnhancePopupController, UIScreen)
public:
    using InfoList = List<Ptr<EnhanceInfo>>;
    static constexpr char infoCurrentWrestler[] = "current_wrestler";
    static constexpr char infoEnhanceItemList[] = "enhance_elm_list";

    // Nothing for a superstar that stands on its highest rung.
    static InfoList GetSSEnhanceInfoAtNextRarity(const Ptr<WrestlerItem>& wrestler);
    static void OpenEnhancePopup(const Ptr<WrestlerItem>& wrestler, const InfoList& list);

    // What the list is made of; `next` is the superstar's form after the step.
    static Ptr<EnhanceInfo> NewRarityInfo(const WrestlerItem& next);
    static InfoList NewMovesInfo(const WrestlerItem& now, const WrestlerItem& next);
    static Ptr<EnhanceInfo> NewMoveLevelInfo(const WrestlerItem& next);
    static InfoList NewTrainerSlotInfo(const WrestlerItem& now, const WrestlerItem& next);
    static InfoList NewTrainerSkilleInfo(const WrestlerItem& now, const WrestlerItem& next); // for its greater talent; not in the list

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickClose() { Back(); }

private:
    Ref<Text> Description;
    Ref<SceneObject> TileGrid_Root, ScrollableTileGrid_Root, Scroller, Tile_Prefab;
};
