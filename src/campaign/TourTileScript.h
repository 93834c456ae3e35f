#pragma once
#include "campaign/ChapterData.h"
#include "campaign/CircuitTileCell.h"
#include "campaign/TourSelectController.h"
#include "tutorial/NewbieTorvoQuestBadgeManager_R33.h"
#include "ui/lists/ScrollerController.h"

class AudioClip;
class BookProgress_R46;
class Book_R46;
class ChapterProgress_R46;
class Chapter_R46;
class EventsTimer;
class GreyOut;
class Image;
class MapNodeTemplateData;
class SubVipIconController_r25;
class TourTileScript;
class UICSSBonusIconBattleHub_R44;
class WrestlerData;

// One row of the list of tours. What it has found out about the boss stays with it.
class TourTileCell : public ScrollerDataBase {
public:
    void UpdateCSSData();                              // the quests that may pay a contest's bonus
    void UpdateCSSDataR46(const Chapter_R46& chapter); // the same in a server book

    // Reads the map once: theme, boss, and the talent that the first and the last quest want.
    void ReadMap();

    int Index = 0; // from 1
    std::optional<StarProgress> Progress;
    Ptr<ChapterData> Chapter;
    Ptr<WrestlerData> BossWrestler;
    int RecommendedTalentScore = 0, BossTalentScore = 0;
    std::string BGTheme;
    List<Ptr<QuestData>> iTourLst;
    Ptr<Book_R46> bookR46;
    int Difficulty = 0;
    bool isBossDefeated = false;
    Color bossGemColor;

private:
    bool ReadBoss(const Ptr<MapNodeTemplateData>& map, const std::string& node);
    bool m_isRead = false;
};

// The row's component. It shows one of two tiles: for tours of the tables, or for those of the server's books.
class TourTileScript_r25 : public Component {
    COMPONENT(TourTileScript_r25, Component)
public:
    void Populate(const Ref<TourSelectController>& screen, const Ptr<TourTileCell>& cell, HomeHubType hub,
        CareerMenuController::CareerType careerType);
    void CheckBadgeState(bool locked); // shows a mark once
    const Ptr<ChapterData>& Chapter() const { return _chapter; }

    Ref<TourTileScript> NormalTile, NormalTile_R46, tourTileScript; // the last is the one in use
    Ref<SceneObject> VipBadge, badgeIcon;

private:
    bool CheckBadgeStateForEventTours();
    bool CheckBadgeStateForCareerTours();

    Ptr<ChapterData> _chapter;
    Ptr<Book_R46> book_R46;
    HomeHubType _hubType = HomeHubType::None;
    int _diff = 0;
    CareerMenuController::CareerType _careerType = CareerMenuController::CareerType(0);
};

// A tour: its name, its boss, the stars that it has brought, and whether it is open. A tap opens its map.
class TourTileScript : public Component {
    COMPONENT(TourTileScript, Component)
public:
    // ---- TourTileScript: every tour
    void Populate(const Ref<TourSelectController>& screen, const Ptr<TourTileCell>& cell, const Ref<TourTileScript_r25>& row);
    void UpdateStarCount();
    void OnFocusScreen();
    void CheckBadge();
    bool IsLockedState() const;
    void SetUILockState(bool locked);
    void UpdateTimeLock();
    void OnClick();
    void StartUnlockSequence();
    bool UNLOCKING() const { return mUnlocking; }
    const Ref<TourSelectController>& GetController() const { return tourController; }

    // ---- TicketedTour: tours of the server's books
    void UpdateChapterUIR46();
    void UpdateChapterUIR50(); // without the rank
    void UpdateChapterUIOnLeaderBoardUpdate();
    void CheckAndUpdateUIClaimButton();
    void OnClickLeaderBoard();
    void OnClickGrandTourRule();
    void OnClickClaimButton();

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

    Ptr<TourTileCell> Cell;
    bool isPremiumChapter = false; // its map is for members

    // Parts and settings of the template
    Ref<Text> PromptText, ProgressionText, TalentText, TimeLockText, StatusText;
    Ref<Image> PortraitImage, SkylineImage, StatusFade, ChapterCurrencySection;
    Color NewColor, LockedColor, UnlockedColor, ReplayColor;
    Color LockedThemeColor, ContinueThemeColor, ReplayThemeColor;
    float ThemeColorDarkFrac = 0.5f, VFXSpawnDelay = 1;
    Ref<GreyOut> LockedBossGrey; // on the portrait
    List<Ref<Image>> ThemeColorImages, ThemeColorImagesDark;
    Ref<SceneObject> LockedGroup, FauxGoButton, VFXRootNode, TourUnlockVFX, BossFightSection;
    Ref<Button> SelectButton, LeaderboardButton, GrandTourRuleButton, ClaimButton;
    Ptr<AudioClip> MapLoadSound;
    Ref<SceneObject> FreeText, ChapterCostSection, btnViewTour, btnClaim, btnLocked, EndedTourText;
    Ref<Text> ChapterCostText, RankText, timerTxt, timerR505DescTxt, lblViewTour;
    Ref<EventsTimer> chapterTimer;
    Ref<GreyOut> LeaderboardUIGrayEffect;
    Ref<SubVipIconController_r25> SubVipIconController;
    List<TorvoBadgeData> mTorvoQuestBadges;
    Ref<UICSSBonusIconBattleHub_R44> cssBonusIcon;

private:
    void FillAgain();
    void ShowTalent();
    void ShowVipRequirement();
    void PopulateTicketed();
    void SetThemeColor(const Color& color);
    Color OpenThemeColor() const;
    void RefreshTorvoQuestBadgesUI();
    Routine UnlockSequence();

    void FindRecords();
    void SetRankLeaderBoard_R46();
    void DisplayStateButton();
    void DisplayChapterCost();
    void DisplayTimer();
    void OnOpenLeaderboardPopup();
    void GrandTourChapterStarted();
    void GrandTourChapterEnded();
    void ChapterEnded();
    void HideChapter();

    Ref<TourSelectController> tourController;
    Ref<TourTileScript_r25> parentTile;
    int diff = 0; // that the player had chosen at the last fill
    bool progressionLocked = false, timeLocked = false, overrideLocked = false, mUnlocking = false;
    float timeCounter = 0;

    Ptr<Book_R46> bookR46;
    Ptr<Chapter_R46> chapterR46, newChapterDataR46; // at the played and at the chosen difficulty
    Ptr<BookProgress_R46> bookProgressR46;
    Ptr<ChapterProgress_R46> chapterProgressR46;
    std::string currentBookID;
    bool isChaptedEnded = false;
};
