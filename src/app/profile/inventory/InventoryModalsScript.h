#pragma once
#include "app/profile/inventory/InventoryPosterData.h"
#include "app/profile/inventory/InventoryType.h"
#include "store/vip/IScreenUnderSubscriptionScreen.h"
#include "store/vip/SubVipHealthPackController_r25.h"
#include "store/vip/SubVipPromotionBarController_r25.h"
#include "ui/stack/UIScreen.h"

class GrabBag;
class Image;
class RewardEntry;
class ShardData;
class Sprite;
class Text;
class TokenData;
class ZQXText;

// What callers add to an item.
struct ItemModalExtras {
    bool noButtons = false;
    bool bonus = false; // of the faction
    std::string bonusText;
    bool isDailyClaimReward = false;
};

// Explains one item: a currency, bag, consumable, poster, token or shard, or any picture with words. Everybody opens it with one of
// the static operations.
class InventoryModalsScript : public UIScreen, public IScreenUnderSubscriptionScreen {
    COMPONENT(InventoryModalsScript, UIScreen)
public:
    ENUM_IN_CLASS(Mode, Poster = 0, Square, Consumable, Shard)
    ENUM_IN_CLASS(TimerMode, HealthPack = 0, FactionToken, FightTicket)

    using Extras = ItemModalExtras;
    struct Generic {
        Ptr<Sprite> picture;
        std::string texturePath;        // goes before the picture
        std::string title, description; // text keys
        int amount = 0;
        bool isShard = false;
    };

    static void ShowPoster(const Ptr<InventoryPosterData>& entry, const Extras& extras = Extras(), int64_t multiplier = 1);
    static void ShowPosterOverrideDescription(
        const Ptr<InventoryPosterData>& entry, std::string_view description, const Extras& extras = Extras());
    static void ShowToken(const Ptr<TokenData>& token, int64_t amount, const Extras& extras = Extras());
    static void ShowLoot(const Ptr<CurrencyData>& currency, int64_t amount, const Extras& extras = Extras()); // bags open their preview
    static void ShowGrabBag(const Ptr<GrabBag>& bag, int64_t amount, const Extras& extras = Extras());
    static void ShowGeneric(const Generic& what, const Extras& extras = Extras());
    static void ShowShard(const Ptr<ShardData>& shard, int64_t amount, const Extras& extras = Extras(), std::string_view amountRange = {});
    static void ShowShard(const RewardEntry& reward);
    static void ShowShard(const PosterData& poster, int64_t amount);
    static void ShowDetailGrabBagPreview(std::string_view currencyID);
    static void ShowDetailGrabBagPreview(const RewardEntry& reward);
    static void ShowReward(const Ptr<RewardEntry>& reward, const Extras& extras = Extras(), std::string_view amountRange = {});

    static std::string PopulateHealthPackDescription(std::string_view key);
    static bool isRedeemableForLoot(std::string_view currencyID); // in a gacha that runs now

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void HideOnPushSubscriptionScreen() override;
    void ShowOnCloseSubscriptionScreen() override;

    void OnClickSuperstar();
    void OnClickRoster();
    void OnClickLoot();
    void OnClickOpenLoot(); // all of them at once
    void OnClickGetMore();
    void OnClickConfirm() { Back(); }
    void OnClickClose() { Back(); }
    void OnClickGotoStore();

    Ref<SceneObject> PosterGroup, SquareImageGroup, ConsumableGroup;
    Ref<SceneObject> ButtonGoSuperstar, ButtonGoRoster, ButtonGoLoot, ButtonOpenLoot, ButtonConfirm, ButtonOpen, ButtonGetMore;
    Ref<SceneObject> UnavailableGO, HealthpackTimerObject, ButtonConvertHealthPack;
    Ref<Text> inventoryValue; // how many the player has
    Ref<SceneObject> objInventoryValue;
    Ref<Image> PosterImage, SquareImage, ConsumableImage;
    Ref<Text> PosterTPAmount, SquareItemAmount, ConsumableAmount;
    Ref<SceneObject> SquareItemAmountRoot;
    Ref<ZQXText> ItemDescription;
    Ref<Text> ItemTitle, HealthpackTimerText;
    Ref<SceneObject> tpRoot;
    List<Ref<SceneObject>> rarityStars;
    Ref<SceneObject> goLabelFactionBonus;
    Ref<Text> lblFactionBonusDesc;
    Ref<SubVipHealthPackController_r25> subVipHealthPackController;
    Ref<SubVipPromotionBarController_r25> vipBottomBarController;
    Ref<SceneObject> bottomBackground, shardFrame, shardFrameGeneric;
    Ref<Text> shardAmountText;
    Ref<SceneObject> ssPosterGO;
    Ref<Text> ssPosterAmountText;
    Ref<SceneObject> fuseFrame;
    Ref<Image> newRarityStar;
    Ref<Text> txtNewRarityStar;
    Ref<SceneObject> objRarityStar;

private:
    void SetMode(Mode mode);
    void ClearAllButtons();
    void HideDecorations();
    void ShowLootContent(const ScreenInfo& info, int64_t amount);
    void ShowLootActions(const CurrencyData& currency);
    void ShowConsumableContent(const CurrencyData& currency, int64_t amount);
    void ShowPosterContent(const ScreenInfo& info, int64_t amount);
    void ShowTokenContent(const Ptr<TokenData>& token, int64_t amount);
    void ShowShardContent(const ScreenInfo& info, int64_t amount);
    void ShowGenericContent(const ScreenInfo& info);
    void ShowBalance(int64_t owned);
    void ShowSquareAmount(int64_t amount);
    void ShowDescription(const ScreenInfo& info, std::string_view key);
    void ShowPicture(const Ref<Image>& image, const std::string& path);
    void UpdateHealthPackForSubscriber();
    void StartTimer(TimerMode mode);
    Routine CountDown(TimerMode mode, Ptr<CurrencyData> factionToken);
    Routine ShowAgain();

    Any mData; // the item
    Ptr<GrabBag> mGrabBag;
};
