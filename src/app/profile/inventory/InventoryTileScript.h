#pragma once
#include "app/profile/inventory/InventoryPosterData.h"
#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

#include <variant>

class AudioClip;
class BoostItem;
class Image;
class Material;
class RewardEntry;
class ShardData;
class Text;
class TokenData;
class UITweenController;
class ZQXText;

// The square tile of an item: its picture, how many, and what its kind adds. Currencies that grow by themselves count down to the
// next one. Rosters, gachas and bags use it, too.
class InventoryTileScript : public Component {
    COMPONENT(InventoryTileScript, Component)
public:
    using Click = Callback<Ref<InventoryTileScript>>;
    using Item = std::variant<std::monostate, Ptr<CurrencyData>, Ptr<TokenData>, Ptr<InventoryPosterData>, Ptr<ShardData>>;

    void Populate(const Ptr<CurrencyData>& currency, int64_t amount, Click onClick);
    void Populate(const Ptr<TokenData>& token, int64_t amount, Click onClick);
    void Populate(const Ptr<InventoryPosterData>& entry, Click onClick);
    void Populate(const Ptr<BoostItem>& boost, int64_t amount, Click onClick);
    // What something costs: how many the player has, of how many.
    void PopulateEvoTokens(const Ptr<TokenData>& token, int64_t required, Click onClick);
    void PopulateShard(const Ptr<WrestlerItem>& wrestler, int64_t required, Click onClick);
    // From an opened bag; whoever is not owned yet stays grey.
    void PopulateOpenGrabbag(const RewardEntry& reward, const Ptr<WrestlerItem>& wrestler, const Ptr<SSGroupData>& group);

    void UpdateEvoTokensAmount(int64_t required);
    void UpdateShardAmount(int64_t required);
    void ToggleStackDisplay(bool shown);
    void SetHighlightActive(bool active); // a second request to highlight takes it away
    bool isShardActive() const;
    void ClearRoutine() { mRout.Stop(); }

    void OnClickItem();
    void OnClickConverShard();

    void OnCreated() override;
    void OnEnabled() override { BeginCurrencyTimers(); }
    void OnDisabled() override;

    Item data;
    int64_t quantity = 0;
    int index = 0;

    Ref<Image> ItemImage;
    Ref<Text> ItemName, ItemAmount, ItemAmountRed, TPBonusAmount;
    Ref<SceneObject> tpRoot, FuseGO;
    List<Ref<SceneObject>> RarityStars;
    Ref<SceneObject> HighlightRoot, StackObjectBlack, StackObjectRed;
    Ref<Text> label;
    Ref<SceneObject> revealGlow;
    Ref<UITweenController> RevealTPBonusTween, PulseTween, EnbiggenTween, DebiggenTween, FadeOutTween;
    Ref<ZQXText> HealthPack_Timer;
    Ref<SceneObject> HealthPackTimerObject;
    Ptr<AudioClip> clickSound;
    Ref<Image> posterFrameTier;
    Ptr<Material> matSource;
    Ref<SceneObject> shardFrameGO, shardConvertButton;

private:
    struct Growth { // where a currency that grows by itself stands
        bool isFull = false;
        int64_t seconds = 0; // to the next one
        int64_t owned = 0;
    };
    enum class Timer { None, HealthPack, FightTicket, Regenerating };

    void PopulateBase(Item item, int64_t amount, Click onClick);
    void ShowPicture(const std::string& path);
    void ShowRequirement(int64_t owned, int64_t required, bool shortened);
    void SwitchStackDisplay();
    void BeginCurrencyTimers();
    static Timer TimerOf(const CurrencyData& currency);
    static Growth GrowthOf(Timer timer, const CurrencyData& currency, int64_t ticketDate);
    Routine CountDown(Timer timer, Ptr<CurrencyData> currency);
    void ShowGrowth(Timer timer, const Growth& growth);
    Routine UpdateRegenerationTimer();
    void CurrencyRegenerationTimerCallback();
    void SetFrameRarityOpenGrabbag(const Ptr<WrestlerItem>& wrestler);

    Click mOnClick;
    RoutineHandle mRout;
    bool wasActive = false;
    bool RegenTimerUpdating = false;
    Ptr<WrestlerItem> wrestlerNeedToConvertShard;
    Ptr<Material> matGrayscale, matRegular;
};
