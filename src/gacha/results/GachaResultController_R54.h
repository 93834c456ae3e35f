#pragma once
#include "engine/core/Value.h"
#include "gacha/results/GachaTileData_R54.h"
#include "gacha/RewardItem.h"
#include "ui/stack/UIScreen.h"

class GachaEventStatus;
class Image;
class ZQXText;
struct ButtonSet;

// All that a pull has brought at one glance: top prizes, items, shards. From here the same can be opened once more.
// Parameters: "rewards", the same as "rewardItems", and the pressed pack as "GachaPackInfo".
class GachaResultController_R54 : public UIScreen {
    COMPONENT(GachaResultController_R54, UIScreen)
public:
    static constexpr const char* PREFAB_NAME = "frontEnd_gacha_result_r54";

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostPush() override;
    void OnFocus() override;
    void Refresh();

    void OnClickOpenAgainButton();
    void OnClickBuyMoreButton();
    void OnClickRosterButton();
    void OnClickLootButton();
    void Back() override { OnClickLootButton(); }

    bool NeedRefresh = false; // at the next focus; it stays set

    // ---- Parts of the template
    Ref<SceneObject> upsellRoot, packRoot, guaranteedRoot, discountRoot;
    Ref<Image> upsellCurrencyIcon, packCurrencyImage, packGround, guaranteedGround;
    Color affordableColor, tooDearColor; // of that ground
    Color silverZone, goldZone;          // of the guarantee's: the best pack's is golden
    Ref<ZQXText> availableCurrency, upsellText, guaranteedValue, guaranteedRarity, packCount, packCost, discountText, eventName;
    Ref<MultiViewScrollerController> scrollerController;

private:
    using Rewards = List<Ptr<RewardEntry>>;

    void PopulateList(const Rewards& rewards, const List<RewardItem>& items, bool isOfBags);
    void AddToSection(const Ptr<RewardEntry>& reward);
    void BuildRows();
    void AddHeader(GachaSummaryCategory category, const char* title);
    void AddRows(GachaSummaryCategory category, const Rewards& rewards, int perRow);
    void PopulateRow(Ref<ScrollerTileCellView> cell, Ptr<ScrollerDataBase> row, Ref<SceneObject> object);
    void PopulateUpsellButton();
    void PopulatePackButton();
    void OnOpenGacha(bool success, const Value& reply);
    void ListenForOffers(); // refreshes the buttons when they are closed
    Routine BrightenPackButton();
    Routine ContinueAfterUpsell();

    Ptr<GachaEventStatus> gcEventStatus;
    Ptr<ButtonSet> mCurrentButtonSet;
    bool m_isPulling = false;
    double m_hearsFrom = 0; // real time
    List<Ptr<GachaTileData_R54>> scrollerData;
    Rewards topSection, middleSection, bottomSection;
    RoutineHandle CR_ContinueAfterUpsell;
};
