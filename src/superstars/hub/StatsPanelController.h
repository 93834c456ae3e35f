#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/ui/Button.h"
#include "superstars/Forward.h"

#include <optional>

class HealthInfoGroup;
class Image;
class Text;
class UITweenController;
class WrestlerTileScript;

// The player's chosen superstar, for a template that has room for it: name, level, stars, figures, health, the price of his next
// levels, and the tokens of his next step. Health and tokens keep up by themselves.
class StatsPanelController : public Component {
    COMPONENT(StatsPanelController, Component)
public:
    void PopulateWrestlerStats(); // in the next frame
    void UpdateWrestlerAfterEvo() { PopulateWrestlerStats(); }
    void PlayShowTween();

    void UpdateExpValues();
    void UpdateEvoTokenCount(); // of the next awakening or evolution
    void UpdateGemStats();
    void UpdateEraAndStableIcons();
    void UpdateMovesStack();
    void UpdateAllianceHelpButton(); // shown for somebody injured

    void OnClickMaxWrestler(); // as far as the coins go
    void OnClickAllianceHelp();

    void OnCreated() override;
    void OnDestroyed() override;
    void OnFrame() override;

private:
    Routine FillNextFrame(Ptr<WrestlerItem> superstar);
    void Fill();

    Ptr<WrestlerItem> mCurrentWrestler, mWrestlerToPopulate;
    RoutineHandle m_filling;
    std::optional<ControlColors> m_helpColors; // as the template has them
    float timeCounter = 0;                     // seconds since the last look at the health

    // Parts of the template
    Ref<UITweenController> ShowTween;
    Ref<Text> WrestlerName, WrestlerLevel, TalentValue, subTitle, bio, className, eraName, oneLevelCost, maxLevelCost, maxLevel,
        movesStackCount;
    List<Ref<Image>> RarityStars, mFocusGems;
    List<Ref<Text>> mTextStats; // by WrestlerStat
    Ref<Image> bioImage, classImage, eraImage;
    Ref<Button> mButtonLevelupMax, mButtonSell, AllianceHelpButton;
    Ref<HealthInfoGroup> healthInfoGroup;
    Ref<WrestlerTileScript> mWrestlerTile;
    Ref<SceneObject> EraAndStableTileGrid, EraAndStableTilePrefab, movesStack, AllianceParentObject;
    List<Ref<SceneObject>> tokenSlots;
    List<Ref<Image>> tokenImages;
    List<Ref<Text>> tokenCounts;
};
