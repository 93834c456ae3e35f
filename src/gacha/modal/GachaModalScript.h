#pragma once
#include "engine/core/Value.h"
#include "gacha/loot/GachaRewardTileData.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class CurrencyTileScript;
class GachaEventStatus;
class GachaRewardTileScript;
class Image;
class InventoryTileScript;
class PosterTileScript;
class RectTransform;
class ScrollView;
class SkinTileScript;
class Sprite;
class Text;
class WrestlerData;
class ZQXText;

// One event of loot as a bag: what it may hold, and the rewards one after the other.
class GachaModalScript : public UIScreen {
    COMPONENT(GachaModalScript, UIScreen)
public:
    ENUM_IN_CLASS(GachaMode, Store = 0, MissionReward, InfoView, CashContractBag)
    using Rewards = List<Ptr<RewardEntry>>;

    static constexpr const char* prefabName = "frontEnd_gacha";
    static constexpr const char* infoGachaEventStatus = "gacha_event_status"; // Ptr<GachaEventStatus>
    static constexpr std::string_view dailyGachaEventId = "DailyGacha";

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnFocus() override;
    void OnLostFocus() override;

    void OnClickOpen(); // with all tokens that the player has for it
    void OnClickNextPrize() { mIsNextPriceClicked = true; }
    void OnClickQuickBack();
    void OnItemClick();
    void OnRewardClicked(Ref<GachaRewardTileScript> tile);
    void OnRevealSash(); // the template's tweens call it
    void TestReveal() { StartRoutine(Reveal(rewards)); }

    GachaMode mMode = GachaMode::Store;
    bool revealForceDuplicate = false;

    // ---- Parts of the template
    Ref<ZQXText> OfferName, Tagline, DescriptionText, ClaimButtonRootText;
    Ptr<Sprite> ClaimButtonEnableSprite, ClaimButtonDisableSprite;
    Ref<SceneObject> TileRoot, TilePrefab, ClaimButtonRoot;
    Ref<RectTransform> ScrollArea;
    Ref<ScrollView> Scroller;
    Ref<SceneObject> PrizeItemParent, DupItemParent, PosterPrizePrefab, PosterInventoryPrefab, CurrencyPrizePrefab, SkinPrizePrefab;
    Ref<Text> BagRevealCount, BagRevealItemName;
    Ref<UITweenController> BagDropTween, QuickBagDropTween, BagOpenTween, ItemRevealTween, RemovePrizeTween, RemoveDupPrizeTween;
    Ptr<AudioClip> BagDropSound, BagOpenSound, ItemRevealSound, DuplicateSound;

private:
    void ShowContents();
    void ShowClaimButton();
    Routine DisableScrollIfFits();
    void OnOpenGacha(bool success, const Value& reply);
    Routine Reveal(Rewards rewards);
    Routine WaitForNext();
    Ref<SceneObject> ShowPrize(const Ptr<RewardEntry>& reward); // none for kinds without a tile
    bool IsDuplicate(const RewardEntry& reward) const;
    void ShowDuplicate(const RewardEntry& reward);
    void BlockToasts(bool blocked);

    Ptr<GachaEventStatus> mGachaEventStatus;
    Rewards rewards; // all that it may bring
    Ref<PosterTileScript> mPosterPrizeInst;
    Ref<CurrencyTileScript> mCurrencyPrizeInst;
    Ref<SkinTileScript> mSkinPrizeInst;
    Ref<InventoryTileScript> mInvTileInst; // the superstar to whom training points go
    bool mDefaultHideOnFocusLost = false;
    bool mIsNextPriceClicked = false, mIsToastLocked = false, mQuickReveal = false, mIsOpening = false, mIsContractRevealed = false;
};
