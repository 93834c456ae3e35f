#pragma once
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class ActiveOfferInfo;
class AudioClip;
class Button;
class FigurePicture;
class Image;
class MoveInfoTileScript;
class MoveTileCell;
class ProgressBar;
class Text;

// One move and the training points that make it stronger: the superstar's own, which are its shards, and those of the move's
// colour. The player chooses whose are spent; the first one chosen pays as much as it can.
// Pushed as "frontEnd_roster_move_upgrade" with the row of the move as "moveTile".
class RosterSuperstarMoveUpgradeController : public UIScreen {
    COMPONENT(RosterSuperstarMoveUpgradeController, UIScreen)
public:
    // A stock of points. What it shows are parts of the template.
    struct Pool {
        RECORD(Pool)
        Ref<Button> button;
        Ref<Text> amount;
        Ref<Image> poster;
        Ref<SceneObject> chosen;
        Color barColor;

        int has = 0, given = 0; // what it gives to the next level
        bool isChosen = false;
    };

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;

    static int GetTotalXP(int rarity, const AbilityItem& move); // all points that are in it
    void ShowAlreadyMaxPopup();

    void OnClickButtonSS_Pool() { Choose(SS_TP, Color_TP); }
    void OnClickButtonColor_Pool() { Choose(Color_TP, SS_TP); }
    void OnClickButtonUpgrade();
    void OnClickButtonEquip();
    void OnClickNoTP(); // to the loot, where points are found
    void OnClickClass();
    void OnClickBack() { Back(); }

    Ptr<AbilityItem> Ability;
    Ptr<WrestlerItem> mWrestler;
    Ptr<MoveTileCell> MoveTile;
    bool bUpdateOnFocus = true; // what was chosen is forgotten when another screen has covered this one

    // Parts of the template
    Pool SS_TP, Color_TP;
    Ref<SceneObject> MoveTileRoot;
    Ref<ProgressBar> mMoveTPProgress;
    Ref<Image> progressFill;   // in the colour of whose points were chosen last
    Ref<FigurePicture> figure; // of the superstar
    Ref<Text> mEquipButtonText, upgradeTipText, pointsHint;
    Ref<Button> BtnEquip, BtnUpgrade;
    Ref<UITweenController> upgradeTipTween;
    Ref<SceneObject> mNoPosterRootNode, NOTP_Tile_Root, NOTP_Default_Tile_Root;
    Ref<SceneObject> classButton; // while there is a match that trains the move's colour
    Ptr<AudioClip> UpgradeSound;
    Color IncreasedColor, SelectedColor;

private:
    void Populate();
    void ReadMove();
    void ShowPosters();
    Ptr<PosterData> GetLowestAvailableSSPoster() const;
    void ShowBar(float fill);
    void ShowDescription(int level);
    void ShowPool(const Pool& pool);
    void UpdateButtons();
    void Choose(Pool& pool, Pool& other);
    Routine FillPreview();

    void MoveUpgrade();
    void onMoveUpgradeCallBack(bool success);
    void Celebrate();
    void Report(int ssSpent, int colorSpent);

    void UpdateNoPosterPanel(bool shown);
    List<std::string> GetListBagId() const;
    void RequestPurchasableBagsCallback(bool success);
    void OnClickOfferTileCallback(const Ptr<ActiveOfferInfo>& offer);

    Ref<MoveInfoTileScript> MoveInfoTile;
    int mCurrentLevel = 1, mXPToNext = 0;
    float m_fill = 0; // of the bar
    bool mMaxLevel = false;
    bool mGettingGrabBags = false; // the server is asked for them
    int lastCurrentTP = -1;        // what the pools held when bags were offered
    RoutineHandle mPreviewAnimation;

    // Before the upgrade, for the reports
    List<int> mPrevStats, prevAbilitiesLevel;
    int prevSSTalent = 0, prevSSLevel = 0;
};
