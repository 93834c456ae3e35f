// RosterSuperstarDetailsController: awakening and evolving for tokens, and filling hollow stars.
#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/inventory/InventoryTileScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioClip.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "events/missions/GameAchievementData.h"
#include "items/CurrencyData.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "superstars/hub/RosterSuperstarDetailsController.h"
#include "superstars/hub/RosterSuperstarDetailStatTileController.h"
#include "superstars/hub/RosterSuperstarTokensRequirementController.h"
#include "superstars/hub/RosterTokenEvoController.h"
#include "superstars/hub/TokenOffer.h"
#include "superstars/hub/UpgradeRules.h"
#include "superstars/model/EvoParams.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/HollowStarSelectable.h"
#include "superstars/trainers/EntourageChange.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

using Requirement = RosterSuperstarTokensRequirementController;

int64_t RosterSuperstarDetailsController::EvoCost() const
{
    return EvoParams::Instance().EvoCostInSoftCurrency(_Wrestler->Form->Rarity() - 1, _Wrestler->Form->Tier());
}

// ---- Awakening and evolving

// Says what is missing, or asks.
void RosterSuperstarDetailsController::OnClickEnhance()
{
    if (UpgradeRules::ShowIfLocked(*_Wrestler, /*byInvasion=*/true)) return;
    if (!_Wrestler->IsMaxLevel() || !_Wrestler->IsAllMovesAtMaxLevel()) return UpgradeRules::ShowWhatIsNotAtMax(*_Wrestler);
    if (PlayerInfoScript::Resources().SoftCurrency() < EvoCost())
        return SimplePopupController::Instance()->ShowNotEnoughSoftCurrencyLong(
            ZQXLocalization::Get("!!NEED_MONEY_DESCRIPTION"), EvoCost(), true, ZQXLocalization::Get("!!NEED_MONEY_TITLE"));
    if (RosterTokenEvoController::IsEvoRequiredTokenMeet(_Wrestler->Form->ID, true)) return ShowEvoConfirm();

    Ref<InventoryTileScript> shards;
    for (size_t i = 0; i < tokenTiles.size(); ++i) {
        const Ref<InventoryTileScript> tile = tokenTiles[i];
        const Ptr<TokenData>* token = std::get_if<Ptr<TokenData>>(&tile->data);
        if (token && PlayerInfoScript::Resources().GetTokenCount(*token) < tokenRequiredAmount[i]) return OnClickToken(tile);
        if (!token && _Wrestler->GetAmountOfShard() < tokenRequiredAmount[i]) shards = tile;
    }
    if (shards) shards->OnClickConverShard();
}

void RosterSuperstarDetailsController::ShowEvoConfirm()
{
    const UpgradeRules::Question question = UpgradeRules::AskToEvolve(*_Wrestler, EvoCost());
    SimplePopupController::Instance()->ShowPurchasePrompt(
        question.title, question.body, Bind(this, &RosterSuperstarDetailsController::EvoWrestler));
}

void RosterSuperstarDetailsController::EvoWrestler() { SendEvo(_Wrestler, {}, {}); }

void RosterSuperstarDetailsController::EvoWrestlerFromConversionPopup(
    const Ptr<WrestlerItem>& mainSS, const Map<std::string, int>& shardData, const Map<Ptr<WrestlerItem>, int>& localShardDeductions)
{
    if (!mainSS) return;
    const Value shards = ValueMap{};
    for (const auto& [id, amount] : shardData) shards.Set(id, amount);
    SendEvo(mainSS, shards, localShardDeductions);
}

void RosterSuperstarDetailsController::SendEvo(
    const Ptr<WrestlerItem>& superstar, const Value& shards, const Map<Ptr<WrestlerItem>, int>& deductions)
{
    mEvoPrevWrestler = superstar;
    mAwakening = !superstar->CanEvolve();
    m_report = UpgradeReport(*superstar);
    const MessageCallback answered = Bind(this, [deductions](RosterSuperstarDetailsController& self, bool success, const Value& reply) {
        for (const auto& [other, amount] : deductions)
            if (success) other->SS_TP_Pool -= amount;
        if (!success) PlayerInfoScript::State().shardConversionCacheData = nullptr;
        self.EvoCallback(success, reply);
    });
    UpgradeRules::Send(mAwakening ? EvoSequenceMode::Enhance : EvoSequenceMode::Evo,
        Multiplayer::EvoWrestler(std::string(superstar->Form->ID), answered, shards));
}

void RosterSuperstarDetailsController::EvoCallback(bool success, const Value&)
{
    if (success && mAwakening) GameAchievementDataDataManager::Instance().SetAchievement(AchievementConditionType::AwakenWrestler, 1);
    UpgradeRules::HideBanner(Bind(this, [success](RosterSuperstarDetailsController& self) {
        if (success && Ref(&self)) self.StartRoutine(self.StartEvoSequence());
    }));
}

Routine RosterSuperstarDetailsController::StartEvoSequence()
{
    co_await NextFrame();
    const Ptr<WrestlerItem> evolved = PlayerInfoScript::Resources().GetWrestlerFromGroupId(mEvoPrevWrestler->Form->GroupID());
    if (!evolved) co_return;
    UpgradeRules::Celebrate(mEvoPrevWrestler, evolved, mAwakening ? EvoSequenceMode::Enhance : EvoSequenceMode::Evo);
    m_report.SendProgression(*evolved, mAwakening ? UpgradeReport::Kind::ENHANCE : UpgradeReport::Kind::EVO);
    EntourageChange::ReportNewStrength(evolved);
}

void RosterSuperstarDetailsController::OnClickToken(Ref<InventoryTileScript> tile)
{
    UIManager::Instance()->QueuePush(
        Requirement::PREFAB_NAME, New<ScreenInfo>(ScreenInfo{{Requirement::Info_Current_Wrestler, _Wrestler},
                                      {Requirement::Info_Current_Token, std::get<Ptr<TokenData>>(tile->data)->ID},
                                      {Requirement::Info_Upsell_Type, Requirement::UpsellType::TokenRequirement}}));
}

void RosterSuperstarDetailsController::OnClickConvert()
{
    UIManager::Instance()->QueuePush("shards_conversion_popup_r56", New<ScreenInfo>(ScreenInfo{{"SS_Key", _Wrestler}}));
}

void RosterSuperstarDetailsController::DontHaveAllEvoTokens() { TokenOffer::Show(*_Wrestler); }

List<Ref<SceneObject>> RosterSuperstarDetailsController::GetDuplicatedTokenObj() const
{
    List<Ref<SceneObject>> copies;
    for (const Ref<InventoryTileScript>& tile : tokenTiles) {
        if (!tile) continue;
        SceneObject& copy = SceneObject::MakeUI(tile->GetObject().GetName());
        copy.SetActive(false);
        copy.GetTransform().SetPosition(tile->GetObject().GetTransform().GetPosition());
        CopyFields(*tile->ItemImage, copy.AddComponent<Image>());
        copies.Add(&copy);
    }
    return copies;
}

// ---- Hollow stars

void RosterSuperstarDetailsController::FillStarTabSetup()
{
    const bool isFull = !_Wrestler->IsHasHollowRarity();
    const bool isDone = isFull && _Wrestler->Form->Tier() == WrestlerTier::Gold && _Wrestler->StartedRarity >= _Wrestler->GetEvoMaxRarity();
    const bool isAllDone = isDone && _Wrestler->IsMaxLevel();
    mHollowStarIndex = isFull ? _Wrestler->StartedRarity : _Wrestler->StartedRarity + 1;
    mHSFStatTile->Populate_HSF_StatTile(_Wrestler->StartedRarity, mHollowStarIndex - _Wrestler->StartedRarity);
    Switch(levelUpGroup, !isAllDone);
    Switch(ssMaxObject, isAllDone);
    if (isAllDone) return;

    const int rarity = _Wrestler->Form->Rarity();
    for (int i = 0; i < mHSFStarsSelectable.Count(); ++i) {
        const Ref<HollowStarSelectable>& star = mHSFStarsSelectable[size_t(i)];
        Switch(star, i < rarity);
        if (i < rarity) star->Populate(_Wrestler->Form->Tier(), i, _Wrestler->StartedRarity + 1);
    }
    Switch(mHSFFillRegion, !isFull);
    Write(mHSFTotalLbl, ZQXLocalization::GetFormattedNumber(_Wrestler->TotalHSFCurrency()));
    const Ptr<CurrencyData> currency = _Wrestler->HSF_CurrencyData();
    if (currency) currency->LoadTextureToImage(mHSFTotalImg);
    if (currency && !isFull) currency->LoadTextureToImage(mHSFRequireImg);
    Write(mHSFTitle, ZQXLocalization::Get(isFull ? "!!R35_FILLED_UP_TEXT" : "!!R35_FILL_UP_TEXT"));
    if (isFull) mTotalCurrencyBtn->SetInteractable(false);
    else DisplayHSFCurrencyRequirement();
}

void RosterSuperstarDetailsController::DisplayHSFCurrencyRequirement()
{
    const int stars = _Wrestler->CalculateHollowStarWillFillUp(mHollowStarIndex);
    const bool canPay = _Wrestler->CanFillUpHollowStar(stars);
    Write(mHSFRequireLbl, Grouped(_Wrestler->HSF_RequirementToFillUp(stars)));
    mTotalCurrencyBtn->SetInteractable(!canPay); // it leads to more
    mBackgroundFillBtn->SetSprite(canPay ? enhanceAvailableSprite : enhanceUnavailableSprite);
}

void RosterSuperstarDetailsController::ReUpdateFillStarTab()
{
    if (mOnImproveTab || !_Wrestler) return;
    Write(mHSFTotalLbl, ZQXLocalization::GetFormattedNumber(_Wrestler->TotalHSFCurrency()));
    if (_Wrestler->IsHasHollowRarity()) DisplayHSFCurrencyRequirement();
}

void RosterSuperstarDetailsController::OnClickHSFStarSelectable(Ref<HollowStarSelectable> star)
{
    const int filled = _Wrestler->StartedRarity;
    int chosen = star->index + 1;
    if (chosen == mHollowStarIndex) --chosen; // takes it away again
    if (chosen <= filled || chosen == mHollowStarIndex) return;
    mHollowStarIndex = chosen;
    PlaySound(mHollowStarSelectedAudio);
    mHSFStatTile->Populate_HSF_StatTile(filled, chosen - filled);
    for (int i = filled; i < _Wrestler->Form->Rarity() && i < mHSFStarsSelectable.Count(); ++i)
        mHSFStarsSelectable[size_t(i)]->OnStarSelected(chosen);
    DisplayHSFCurrencyRequirement();
    PopulateStats();
}

void RosterSuperstarDetailsController::OnClickHSFFillBtn()
{
    if (UpgradeRules::ShowIfLocked(*_Wrestler, /*byInvasion=*/true)) return;
    const int stars = _Wrestler->CalculateHollowStarWillFillUp(mHollowStarIndex);
    if (stars < 1) return;
    if (_Wrestler->CanFillUpHollowStar(stars)) FillUpHollowStars(stars);
    else ShowPopupNotEnoughHSFCurrency();
}

void RosterSuperstarDetailsController::ShowPopupNotEnoughHSFCurrency()
{
    UIManager::Instance()->QueuePush(
        Requirement::PREFAB_NAME, New<ScreenInfo>(ScreenInfo{{Requirement::Info_Current_Token, _Wrestler->HSF_CurrencyData()},
                                      {Requirement::Info_Upsell_Type, Requirement::UpsellType::CurrencyRequirement},
                                      {Requirement::Info_HSFGemType, _Wrestler->GetMainGemType()}}));
}

void RosterSuperstarDetailsController::FillUpHollowStars(int count)
{
    mHSF_FillUpNumber = count;
    mPrevStartedRarity = _Wrestler->StartedRarity;
    const MessageCallback answered = Bind(this, &RosterSuperstarDetailsController::HollowStarsFillCallback);
    UpgradeRules::Send(EvoSequenceMode::FillUpHollowStar,
        Multiplayer::HSF_FillUp(std::string(_Wrestler->Form->ID), std::to_string(count), answered), _Wrestler->GetFusePoster());
}

void RosterSuperstarDetailsController::HollowStarsFillCallback(bool success, const Value&)
{
    const Ptr<WrestlerItem> filled = PlayerInfoScript::Resources().GetWrestlerFromGroupId(_Wrestler->Form->GroupID());
    if (success && !mOnImproveTab && filled) {
        UpgradeRules::HideBanner(
            [before = _Wrestler, filled] { UpgradeRules::Celebrate(before, filled, EvoSequenceMode::FillUpHollowStar); });
        return; // the stats that count up afterwards clear the rest
    }
    UpgradeRules::HideBanner(nullptr);
    mHSF_FillUpNumber = mPrevStartedRarity = 0;
}

Routine RosterSuperstarDetailsController::PulseHollowStarSelectable()
{
    const int first = mPrevStartedRarity, last = std::min(first + mHSF_FillUpNumber, mHSFStarsSelectable.Count()) - 1;
    if (last < first) co_return;
    PlaySound(mHSF_FillUpSFX);
    for (int i = first; i < last; ++i) {
        PlayTween(mHSFStarsSelectable[size_t(i)]->filledUpTween);
        co_await Seconds(mDeleyBetweenHSFFillUp);
    }
    const Ref<HollowStarSelectable> star = mHSFStarsSelectable[size_t(last)];
    star->tier = _Wrestler->Form->Tier();
    PlayTween(star->filledUpTween, Bind(this, &RosterSuperstarDetailsController::ShowFilledStars));
}

void RosterSuperstarDetailsController::ShowFilledStars()
{
    mHSF_FillUpNumber = mPrevStartedRarity = 0;
    Switch(mHSFFillRegion, true);
    Switch(mHSFTotalRegion, true);
    FillStarTabSetup();
}

void RosterSuperstarDetailsController::UpdateRosterInventoryController()
{
    const Ref<RosterInventoryController> roster = FindOnStack<RosterInventoryController>();
    if (!roster || !_Wrestler) return;
    for (const Ptr<WrestlerItem>& listed : roster->GetWrestlerList(_Wrestler))
        if (listed && listed->Form->GroupID() == _Wrestler->Form->GroupID())
            listed->SetStartedRarity(mHSF_FillUpNumber + mPrevStartedRarity);
}
