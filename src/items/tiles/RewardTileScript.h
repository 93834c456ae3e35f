#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class AudioSource;
class BeltItemDisplayController_R39;
class Button;
class CanvasGroup;
class Image;
class Material;
class RectTransform;
class RewardEntry;
class RuneTileScript_R39;
class Sprite;
class Text;
class UIButtonScale;
class UITweenController;
class ZQXText;

// A reward as a tile: its picture, how many, and what its kind adds. Lists fill the same tile again and again, so that each fill
// leaves nothing of the one before.
class RewardTileScript : public Component {
    COMPONENT(RewardTileScript, Component)
public:
    ENUM_IN_CLASS(RewardTileMode, Currency = 0, Looted, PrepDisplay, LootGemCounter, PostMatchRankPoint, ContextualUpsell)
    struct Look {
        bool animatesAmount = false; // the owner goes on raising `RewardAdded`
        bool showsTPOfSuperstars = false;
        bool resizesOtherRewards = false;
        float rootScale = 1;
        Vector2 posterSize; // zero: as it was
        bool hidesAmount = false;
        bool isStreakBoost = false;
    };

    void Populate(const Ptr<RewardEntry>& entry) { Populate(entry, Look()); }
    void Populate(const Ptr<RewardEntry>& entry, const Look& look);
    void SetAmountText(const std::string& text, bool isStreak = false);
    void StartAmountTextAnim() { mAnimAmount = true; }
    void SetButtonInteractive(bool interactive);
    void ActiveVFXR52(bool active);
    void SetMilestoneTicks(int req1, int req2, int req3);
    void SetRarityStars(const PosterData& poster);
    void UpdateFillBar();
    void PopulateRuneBeltGen(const Ptr<RewardEntry>& entry);
    void PopulateSpecialSlot(const List<Ptr<RewardEntry>>& rewards, int remaining); // for those that have no tile
    void SetPosterIconSize() { SetIconSize(vPoster); }
    void SetOtherRewardIconSize() { SetIconSize({91, 90.9f}); }
    void ResetShardFrame();
    void SetTileGrey();
    void OverrideFontSize(int size);
    void UpdateNewVFX();
    void StartVFX();
    void UpdateNewScalePoster();
    void ShowRewardText();

    void OnClickButton();
    void OnClickSpecialSlot();
    void OnClickDefault(const Ptr<RewardEntry>& entry); // what a tap does unless the owner says otherwise

    void OnCreated() override;
    void OnFrame() override;

    // Bags that players always own have their own token each.
    static std::string_view GrabBagOfCurrency(std::string_view currencyID);

    Ref<UITweenController> ShowCurrencyTween, ShowRankTween;
    Ptr<RewardEntry> Reward;
    RewardTileMode TileMode = RewardTileMode::Currency;
    Ref<RectTransform> IconParent;
    Ref<Image> Icon;
    Ref<Text> Amount, TPAmount;
    Ref<ZQXText> Name;
    Ref<Text> Rank, AmountDelta;
    Ref<SceneObject> RankObject, RewardTileForPVPTile;
    Ref<Image> CurrencyFillBar;
    List<Ref<Text>> MilestoneTexts;
    List<Ref<Transform>> MilestoneTicks, MilestoneAnchors; // the anchors: end and start of the track
    List<Ref<SceneObject>> MilestoneLootBoxIcons;
    List<Ref<SceneObject>> RarityStars;
    Ref<SceneObject> RarityParent;
    Ptr<Sprite> LootGemSprite;
    Ref<Button> SelectButton;
    Ref<UIButtonScale> ButtonScale;
    Ptr<Material> matGreyWhite;
    Ref<SceneObject> newVFX, shardFrame;
    bool mAnimAmount = false;
    Ref<CanvasGroup> _canvasGroup;
    Ref<Transform> rootScale;
    int64_t RewardAdded = 0, CurrentRewardAmount = 0;
    int MaxLootGemCount = 0;
    Ref<SceneObject> baseContainer, r39Container;
    Ref<RuneTileScript_R39> runeTilePrefab;
    Ref<BeltItemDisplayController_R39> beltTilePrefab;
    List<Ref<SceneObject>> VFXBoost;
    Ref<SceneObject> normalRewardSection, specialSlotSection;
    Ref<ZQXText> remainRewardTxt;
    Ref<SceneObject> rewardTextGO, BGRewardAmount;
    Ref<Image> newRarityStar;
    Ref<ZQXText> txtNewRarityStar;
    Ref<AudioSource> buttonPressAudio;
    List<Ptr<RewardEntry>> listRewardTooltip;
    bool forceHideAmount = false;
    Callback<const Ptr<RewardEntry>&> OnTap;
    Ptr<XPLevelData> mLevelData; // shown in place of the player's
    bool NotUsePosterDetail = false;
    Vector2 vPoster{76, 100};

private:
    void SetIconSize(Vector2 size);
    void ShowPicture();
    void ShowAmount(const Look& look);
    void ShowRankXp();

    Ref<RuneTileScript_R39> _runeTile;
    Ref<BeltItemDisplayController_R39> _beltTile;
    float timeCounter = 0;
};
