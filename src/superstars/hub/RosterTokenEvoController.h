#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "superstars/Forward.h"
#include "superstars/hub/UpgradeReport.h"
#include "ui/stack/UIScreen.h"

class InventoryTileScript;
class Text;

// Evolves a superstar for tokens on a screen of its own, "frontEnd_roster_management_evo", or celebrates what a fusion has made of
// it. Pushed with "SS_Org", and after a fusion with "Mode" = "Fuse", "SS_Fused" and "CurrentXp".
class RosterTokenEvoController : public UIScreen {
    COMPONENT(RosterTokenEvoController, UIScreen)
public:
    ENUM_IN_CLASS(MenuMode, Evo = 0, Fuse)

    // Whether the player has what the next evolution or awakening takes: the tokens, and if asked the shards as well.
    static bool IsEvoRequiredTokenMeet(std::string_view wrestlerID, bool includeShards);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void OnClickEvo();
    void OnClickBack() { Back(); }
    void OnClickTokenTile(Ref<InventoryTileScript> tile);

private:
    void Populate();
    int64_t Cost() const;
    void EvoWrestler();
    void EvoCallback(bool success);
    void CelebrateFusion(const ScreenInfo& info);

    Ref<SceneObject> TokenTemplate, TokenGrid;
    Ref<Text> mTextEvo, MaxLevelAfterEvo, EvoCost, mButtonText;

    Ptr<WrestlerItem> mTargetSS;
    UpgradeReport m_report;
};
