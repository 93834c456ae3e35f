#pragma once
#include "core/InputLock.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "superstars/Forward.h"
#include "superstars/hub/UpgradeReport.h"
#include "ui/stack/UIScreen.h"

#include <memory>

class AudioClip;
class InventoryTileScript;
class MoveMiniTileScript;
class RarityStarTileScript;
class Text;
class UITweenController;

// Evolves a superstar for tokens on a screen of its own, "frontEnd_roster_management_evo", and shows what has become of him: the
// tokens go one by one, the stars light up, new moves appear, and his cap rises. Pushed with "SS_Org"; to show what a fusion has made,
// also with "Mode" = "Fuse", "SS_Fused" and "CurrentXp".
//
// TokenEvoPresentation.cpp holds what is shown afterwards.
class RosterTokenEvoController : public UIScreen {
    COMPONENT(RosterTokenEvoController, UIScreen)
public:
    ENUM_IN_CLASS(MenuMode, Evo = 0, Fuse)

    // Whether the player has what the next evolution or awakening takes: the tokens, and if asked the shards as well.
    static bool IsEvoRequiredTokenMeet(std::string_view wrestlerID, bool includeShards);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnFocus() override;
    void OnClickEvo();
    void OnClickBack(); // also ends what is shown afterwards
    void OnClickTokenTile(Ref<InventoryTileScript> tile);
    void ShowNotMaxYetPopup();

    void OnDisabled() override;

private:
    void Populate();
    int64_t Cost() const;
    void EvoWrestler();
    void EvoCallback(bool success);

    Routine FinishEvoAndGoBack(Ptr<WrestlerItem> before, Ptr<WrestlerItem> evolved, bool isAwakening);
    Routine FinishFuseAndGoBack(Ptr<WrestlerItem> before, Ptr<WrestlerItem> fused);
    void PopulateAfterEvoScreen(const WrestlerItem& before);
    void PopulateAfterFuseScreen(const WrestlerItem& before, const WrestlerItem& fused);
    struct StarChange {
        WrestlerTier tier;
        bool isBlank = false;
        float delay = 0; // s
    };
    void AddStar(int index, const WrestlerItem& before, const StarChange& change);
    Routine StarUpgradeSequence(Ref<RarityStarTileScript> star, int index, StarChange change);
    Ref<MoveMiniTileScript> AddMoveTile(const WrestlerItem& superstar, int slot);
    void ShowMoves(const WrestlerItem& superstar);
    void AddNewMoves(const WrestlerItem& superstar);
    Routine EvoMaxLevelUpSequence(Ptr<WrestlerItem> superstar);
    void ShowLevel(const WrestlerItem& superstar);
    Routine WaitForPlayer();

    // Parts of the template
    Ref<SceneObject> TokenTemplate, TokenGrid, RarityStarTemplate, RarityStarParent, MoveTileTemplate, LevelUpEffect, continueButton;
    List<Ref<SceneObject>> mMoveTileRoot, mTokenInfoObject; // the latter only before the step
    Ref<Text> mTextEvo, MaxLevelAfterEvo, EvoCost, mButtonText;
    Ptr<AudioClip> EvoSound, LevelUpSound, StarSound;

    Ptr<WrestlerItem> mTargetSS;
    UpgradeReport m_report;
    List<Ref<InventoryTileScript>> TokenTiles;
    List<Ref<MoveMiniTileScript>> MoveTiles;
    bool EvoVfxStart = false; // the stars wait for it
    bool mWaitForClick = false;
    std::unique_ptr<InputLock::Hold> m_lock;
};
