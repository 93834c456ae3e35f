#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"
#include "tutorial/NewbieTorvoQuestBadgeManager_R33.h"

class AudioClip;
class BoostData;
class ClassTierInfoController;
class CSSTourDataBase_R48;
class Image;
class Material;
class MomentPosterBoostItem;
class ProgressBar;
class RarityStarTileScript;
class RectTransform;
class RosterInventoryController;
class Sprite;
class Text;
class UITweenController;
enum class MomentPosterGameMode : int;
enum class SkinStackType;
enum class SortTypeEnum : int;

// Where a tile stands. That decides what it shows and what a tap does.
ENUM(WrestlerTileMode, None = 0, RosterMain, CustomMoveButton, PrepScreenWrestlerSlot, OffensiveSS, OffensiveSSWrestlerSelect,
    DefensiveSSWrestlerSelect, MatchMakingDisplayOnly, PostMatchPVP, AddInventory, RosterFullView, RosterInventory, RosterInventoryNewSS,
    RosterInventorySecret, RosterInventoryGreyedout, MapPortrait, MoveMain, FeudOppSelect, TrainerBuild, TrainerSelect, TrainerPreview,
    GetInLoot, PreMatchSelect, PreMatchSelectOpponent, FactionChatRequestMessage, FactionChatHealRequested, Strap, StrapR48,
    ShardConversion, MomentPoster, BoostedBenefitPopupR57, NotBoostedBenefiPopupR57, EvolveTabActiveR57, EvolveTabInActiveR57,
    EvolveTabInActiveNotOwnedR57, LevelUpTabActiveR57, Default)

// The one badge in the corner of a tile: the value by which its list is sorted.
ENUM(WrestlerSortDisplayType, Stardom = 0, Class, Eras, Talent, Level, CollectionID, Upgrades, NewSS, None, Shard, Strap, Entourage, Skin,
    ClassTier, Count)

ENUM(WrestlerDisplayStatus, Normal = 0, Healing, Injured, Empty, AddInventory, Greyedout, InFightCard, InDefence, FeudOppInjured,
    InFactionBossMode, Count)

// The portrait card of a superstar, wherever one is shown. Lists fill the same tile again and again.
//
//     tile->TileMode = WrestlerTileMode::PreMatchSelect;
//     tile->Populate(wrestler, slot);
//     tile->OnClickCallback = Bind(this, &LineUp::OnClickSlot);
//
// A source file for each topic: the headings below are their names.
class WrestlerTileScript : public Component {
    COMPONENT(WrestlerTileScript, Component)
public:
    static constexpr int kLongestStarRow = 5;

    // ---- WrestlerTileScript: filling. Without a superstar the tile is an empty slot.
    void Populate(const Ptr<WrestlerItem>& wrestler, int slot = 0, const Ref<RosterInventoryController>& roster = nullptr);
    GenderType WrestlerGender() const; // of the superstar, or whom the empty slot takes

    void SetRarityGroup(bool shown);
    void SetTalentGroup(bool shown);
    void SetLevelGroup(bool shown);
    void SetClassTierActive(bool active);
    void SetActiveShardProgress(bool active);
    void SetRemoveable(bool removable);
    void SetHighlight(bool highlighted);
    void SetButtonInteractability(bool interactable);
    bool SetSelected(std::string_view wrestlerID); // whether it is this tile's
    bool SetSelected(const List<std::string>& wrestlerIDs);
    void RefreshOverlay();
    void ClearOverlays() {} // each fill sets them anew

    void SetTierColorGroup(WrestlerTier tier, int rarity);
    void SetTierColorGroupColor(const Color& color);
    void PopulateMaterial();
    void SetWrestlerPortraitSaturation(const Ptr<Material>& material); // none: in full colour
    void SetWrestlerPosterMaxLevel(bool isAtMaxLevel);
    void SetWrestlerPortraitDefault(); // the silhouette
    static void LoadPortraitODL(const std::string& path, const Ref<Image>& image, bool cache);
    static void AddPortraitCacheSprite(const std::string& path, const Ptr<Sprite>& sprite);
    static Ptr<Sprite> GetPortraitCacheSprite(const std::string& path);

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

    // ---- WrestlerTileBadges
    void SetSortDisplayType(); // by the order that the player chose last
    void SetSortDisplayType(SortTypeEnum sort);
    void SetSortDisplayTypeForRosterInventory();
    static bool IsMatchSortType(SortTypeEnum sort); // the open roster is sorted by it
    void SetActiveWrestlerStatus(bool showsBadge);
    void UpdateSortIcon();
    void UpdateSortLabel();
    void OverrideTalent(int talent);
    void UpdateTrainerBadge();
    void UpdateSkinBadge();
    void UpdateBadge(); // the dot for something new
    void RefreshTorvoQuestBadgesUI();
    void OnSubscriptionChange(bool);
    const Ref<Image>& SubsGroupIcon(bool inactive) const { return inactive ? mSubsIconInActive : mSubsIconActive; }
    void PopulateCSSBoost(const CSSTourDataBase_R48& tour, std::optional<int> currencyBonus);
    void PopulateEquippedBossBreaker();
    void HideBossBreakerObject();
    void ActiveShardExpConversion();
    void ActiveBoostPoster();
    void EnableMoveUpGradeIcon();
    void SubscribeToSkinStackChanged(); // to all skins of its superstar, until the next fill
    void UnsubscribeToSkinStackChanged();
    // The tile shows no counts of new things, only the dot of UpdateBadge.
    void UpdateStackCount() {}
    void UpdateSkinStackCount(SkinStackType) {}
    void UpdateBeltRuneBadge_R39() {}

    // ---- WrestlerTileStatus: health, injury, locks
    void UpdateWrestlerStatus();
    void UpdateWrestlerStatusDisplay();
    void UpdateHealingStatus();
    void UpdateInjuredStatus();
    void SetWrestlerStatusGroup(bool shown);
    bool IsLocked() const { return mLocked; }
    void SetLockStatus(bool locked);
    void SetDarkenedFilter(bool darkened); // without the lock

    // ---- WrestlerTileTaps
    void OnClickPortrait();
    void OnClickWrestlerTileMomentPosterMode(Ref<WrestlerTileScript> tile);
    void OnClickWrestlerTileBoostedBenefitMode(Ref<WrestlerTileScript> tile);
    static std::string MergeBoostDesc(const List<Ptr<MomentPosterBoostItem>>& boosts); // equal ones as one line, by game mode
    static bool IsTheSameBoost(const BoostData& a, const BoostData& b);
    static std::string GetDescGameModeName(MomentPosterGameMode mode);
    void UpdateRPSFX(bool selected); // the glow of a class that beats the opponent's

    // ---- WrestlerTileStars. Up to five stand in a row, filled ones before those yet to be filled. From six on one
    // star carries the number, and the row's container is hidden.
    static int SetRarityStars(const WrestlerItem& wrestler, const List<Ref<RarityStarTileScript>>& stars); // how many show
    static void SetRarityStars(const Ptr<WrestlerItem>& wrestler, const List<Ref<Image>>& stars, const Ref<Image>& newStar = nullptr,
        const Ref<Text>& newStarText = nullptr, const Ref<SceneObject>& row = nullptr);
    static void SetRarityStars(const Ptr<WrestlerItem>& wrestler, const List<Ref<SceneObject>>& stars, const Ref<Image>& newStar = nullptr,
        const Ref<Text>& newStarText = nullptr, const Ref<SceneObject>& row = nullptr);
    static void SetNewRarityStars(int rarity, WrestlerTier tier, const Ref<Image>& newStar, const Ref<Text>& newStarText,
        const Ref<SceneObject>& row = nullptr, int blankStars = 0);
    static Color SetColorForNewRarityStar(WrestlerTier tier);
    // What posters and rewards show: filled stars, or the number.
    static void SetPosterStars(
        const PosterData& poster, int rarity, const List<Ref<SceneObject>>& stars, const Ref<Image>& newStar, const Ref<Text>& newStarText);

    Ptr<WrestlerItem> Wrestler;
    int WrestlerSlot = 0;
    WrestlerTileMode TileMode = WrestlerTileMode::None;
    Callback<Ref<WrestlerTileScript>> OnClickCallback;
    std::string GachaIDToJump; // where the superstar can be won
    Ref<RosterInventoryController> rosterInventoryController;
    WrestlerSortDisplayType mSortDisplayType = WrestlerSortDisplayType::Talent;
    WrestlerDisplayStatus mWrestlerStatus = WrestlerDisplayStatus::Normal;

    // Parts of the template
    Ref<Image> WrestlerPortrait, WrestlerFrame, frameSpecial, WrestlerPortraitForStrap;
    List<Ref<Image>> mTierColorGroup; // frame and blade
    Ref<SceneObject> objWrestlerForStrap, classTierTemplate;
    Ref<Transform> classTierParent;
    Ref<ClassTierInfoController> classTierInfoController; // made at the first fill
    Ref<SceneObject> RarityGroup, TalentGroup, LevelGroup, objNewRarityStar;
    List<Ref<SceneObject>> RarityStars;
    Ref<Image> newRarityStar;
    Ref<Text> txtNewRarityStar;

    List<Ref<SceneObject>> mSortDisplayGroup; // by WrestlerSortDisplayType
    Ref<Text> mTextTalent, mTextLevel, mTextCollectionID, mTrainerCountLabel, mSkinCountLabel;
    Ref<Image> mImageGem, mImageEra, mSkinIcon;
    Ref<RectTransform> mImageEraTransform;
    Ref<SceneObject> mTrainerCount, mSkinCount, objStrapFilterIcon;
    Color mTrainerZeroColor;

    List<Ref<SceneObject>> mWrestlerStatusGroup; // by WrestlerDisplayStatus
    Ref<Image> WhyLockedIcon, mHealthBar;
    List<Ptr<Sprite>> WhyLockedSprites; // in a fight card, in a defence
    Ref<Text> mTimeToRecover, mHealth;
    Ref<SceneObject> injuredNoticeObject, LockedGroup, LockIcon, mCoverObject, mHighlight, mSelectedGroup, removeIcon;

    Ref<SceneObject> mNewLabel, mGetLabel, mMaxLabel, mMaxReadyLabel, mMoveUpgradeLabel, mFuseLabel, mHollowFillLbl, mAddInventoryLabel;
    Ref<Text> mEvoTextLabel;
    Ref<Image> icActive, icInactive, mSubsIconActive, mSubsIconInActive; // of superstars for subscribers
    Ref<SceneObject> mStackCount, bossBreakerGO, inLineupGO, objCSSBoosted, rbeCurrencyIcon, shardExpImage, boostPosterImage;
    Ref<Image> bossBreakerIcon;
    Ref<Text> bossBreakerLvlText, lblBoostPoint, shardExpTxt;
    Ref<ProgressBar> shardProgress;
    List<TorvoBadgeData> mTorvoQuestBadges;
    Ref<UITweenController> factionPasteTween, factionSelectTween;
    Ptr<Material> mMatSource, mMatRegular, mMatGrayscale, mMatDarkGrayscale;
    Ptr<AudioClip> clickSound;

private:
    // What the player could do with the superstar.
    struct Labels {
        bool isNew = false, get = false, fuse = false, max = false, evoReady = false, moveUpgrade = false, hollowFill = false;
    };

    struct LogoPlace {
        Vector2 size;
        float x = 0;
    };

    bool IsMode(std::initializer_list<WrestlerTileMode> modes) const;
    static Ref<RosterInventoryController> OpenRoster();

    void ShowPortrait();
    void LoadPortrait();
    void FillForMode();
    void FillForRoster();
    void FillForMomentPoster();
    void ShowLabels();
    void ShowTierAndStars();
    void ShowShardProgress();
    void NoteWhenSeen();

    void ShowEra();
    void ShowSubscription(bool active);

    WrestlerDisplayStatus FindStatus() const;
    WrestlerDisplayStatus FindHealthStatus() const;
    void ForgetHealRequest();

    void PickForCampaign();
    void PickForVersus();
    Routine RPSPopulateSequence(Ref<SceneObject> effect);

    Labels m_labels;
    std::optional<LogoPlace> m_usualEraLogo; // as the template has it
    List<std::string> m_watchedSkins;
    bool mLocked = false;
    bool mIgnoreFightCardStatus = false;
    std::string CurrentWrestlerPortraitODL; // while it is being loaded
    int loadingODLNumber = 0;
    float timeCounter = 0; // since health or injury was written
    bool inited = false;   // it has been, since the tile was switched on
    Ref<SceneObject> RPSAdvantageIndicator;
};
