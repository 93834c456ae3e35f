#pragma once
#include "engine/core/List.h"
#include "superstars/Forward.h"
#include "superstars/hub/EnhanceInfo.h"
#include "ui/stack/UIScreen.h"

// Tells what the next awakening or evolution of a superstar unlocks.
class RosterSuperstarEnhancePopupController : public UIScreen {
    COMPONENT(RosterSuperstarEnhancePopupController, UIScreen)
public:
    static constexpr char infoCurrentWrestler[] = "current_wrestler";
    static constexpr char infoEnhanceItemList[] = "enhance_elm_list";

    // Nothing for a superstar that stands on its highest rung.
    static List<Ptr<EnhanceInfo>> GetSSEnhanceInfoAtNextRarity(const Ptr<WrestlerItem>& wrestler);
    static void OpenEnhancePopup(const Ptr<WrestlerItem>& wrestler, const List<Ptr<EnhanceInfo>>& list);

    void Setup() override {}
};
