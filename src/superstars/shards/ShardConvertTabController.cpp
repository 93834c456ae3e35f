#include "superstars/shards/ShardConvertTabController.h"

#include "analytics/TrackUIData_R49.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SilencedQuestion.h"
#include "core/EngineUtils.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "superstars/hub/RosterSuperstarTokensRequirementController.h"
#include "superstars/hub/UpgradeRules.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/EvoParams.h"
#include "superstars/model/ShardConversionCacheData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EvoTableData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/WrestlerTierData.h"
#include "superstars/shards/ShardConversionPopupController.h"
#include "superstars/shards/ShardConversionRow.h"
#include "superstars/shards/SuperStarShardFrameController.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/ScreenReports.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Fraction.h"
#include "ui/text/HeldOfNeeded.h"

using Warning = LKPlayerData::DisableWarningType;

DESCRIBE(ShardConvertTabController)
{
    FIELDS(scroller, superStarShardFrame, emptyDataGroup, shardConvertAmountText, currencyAmount, selectBtnText, enhanceBtnText,
        enhanceButton, selectButton, plusButton, minusButton, maxButton)
    OPTIONAL_FIELDS(refreshObj, toolTipParent, subClassImage, increaseClickSound)
    BUTTONS(OnClickSelectButton, OnClickMaxButton, OnClickRefreshButton, OnCickEnhanceButton, OnClickInfoButton, OnPressPlus, OnPressMinus,
        OnPointerUp)
}

void ShardConvertTabController::Populate(const Ptr<WrestlerItem>& target, const Ref<ShardConversionPopupController>& popup)
{
    shardConversionPopupController = popup;
    mainWrestler = target;
    if (!target) return;
    superStarShardFrame->Popultate(target);
    if (subClassImage) subClassImage->SetSprite(target->GetClassGemSprite());
    enhanceBtnText->SetText(ZQXLocalization::Get(target->CanEvolve() ? "!!BUTTON_EVO" : "!!BUTTON_AWAKENING"));
    currencyAmount->SetText(Cost() == EvoParams::kUnaffordable ? "-" : EngineUtils::FormatTruncateLargeNum(double(Cost())));
    LoadData();
    ShowData(/*keepPosition=*/false);

    LKAnalyticsManager::TrackUI({.screenId = "Pop_Convert_Shards",
                                    .screenName = "ShardConversionPopup",
                                    .screenType = "screen",
                                    .category = "convert_load",
                                    .previousScreenCategory = popup && popup->isOpenFromTut ? "ftue" : "",
                                    .interactionType = "load",
                                    .flowName = "overshard_sink"},
        true);
}

void ShardConvertTabController::OnEnabled()
{
    if (mainWrestler) ReloadData();
}
void ShardConvertTabController::ReloadData()
{
    LoadData();
    if (IsEnoughShard()) m_picks.DecreaseTo(shardRequire - mainWrestlerShardAmount);
    ShowData(/*keepPosition=*/true);
}

// ---- Whose shards count

static Ptr<WrestlerTierData> TierOf(const WrestlerItem& wrestler)
{
    const Ptr<SSGroupData> group = wrestler.Form->SSGroup();
    return group ? WrestlerTierDataManager::Instance().GetData(group->TierID(), true) : nullptr;
}

List<Ptr<WrestlerItem>> ShardConvertTabController::GiversFor(const WrestlerItem& target)
{
    const auto styleOf = [](const WrestlerItem& wrestler) {
        const Ptr<SSGroupData> group = wrestler.Form->SSGroup();
        return group ? group->SuperstarStyle() : std::string_view();
    };
    List<Ptr<WrestlerItem>> sources = PlayerInfoScript::Resources().Wrestlers;
    sources.RemoveIf([&](const Ptr<WrestlerItem>& other) {
        const Ptr<WrestlerTierData> tier = other->Form ? TierOf(*other) : nullptr;
        return !tier || tier->Priority() < 0 || other->Form->GroupID() == target.Form->GroupID() ||
               other->GetMainGemType() != target.GetMainGemType() || styleOf(*other) != styleOf(target) || other->GetAmountOfShard() < 1;
    });
    return sources;
}

void ShardConvertTabController::LoadData()
{
    const Ptr<EvoTableData> step = EvoTableDataManager::Instance().GetData(mainWrestler->Form->EvoParameter(), true);
    shardRequire = std::max(1, step ? step->ShardAmount : 1);
    mainWrestlerShardAmount = mainWrestler->GetAmountOfShard();

    List<ShardPicks::Source> sources;
    for (const Ptr<WrestlerItem>& other : GiversFor(*mainWrestler)) {
        const std::string id(other->Form->GroupID());
        ShardPicks::Source source = lastData.Get(id);
        if (!source) lastData.Set(id, source = New<ShardConversionWrestlerTileData>());
        source->wrestler = other;
        source->owned = other->GetAmountOfShard();
        source->rate = std::max(0, TierOf(*other)->ConversionRate());
        sources.Add(source);
    }
    // The least precious are used up last.
    StableSort(sources, [](const ShardPicks::Source& a, const ShardPicks::Source& b) {
        return std::pair(TierOf(*a->wrestler)->Priority(), a->owned) > std::pair(TierOf(*b->wrestler)->Priority(), b->owned);
    });
    m_picks.SetSources(std::move(sources));
}

void ShardConvertTabController::ShowData(bool keepPosition)
{
    List<ShardPicks::Source> sources = m_picks.Sources();
    const auto rank = [](const WrestlerItem& wrestler) {
        return std::tuple(
            TierOf(wrestler)->Priority(), wrestler.Form->TierRarityToInt() * 10 + wrestler.StartedRarity, wrestler.GetAmountOfShard());
    };
    StableSort(sources, [&](const ShardPicks::Source& a, const ShardPicks::Source& b) { return rank(*a->wrestler) > rank(*b->wrestler); });

    List<Ptr<MultiViewScrollerData>> rows;
    Ptr<ShardConversionRowData> row;
    for (const ShardPicks::Source& source : sources) {
        if (!row || row->sources.Count() == ShardConversionRowData::CELL_COUNT) {
            rows.Add(row = New<ShardConversionRowData>());
            row->tapped = Bind(this, &ShardConvertTabController::SetSelectedSS);
            row->DataPopulateCallback = [](Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> data, Ref<SceneObject> cell) {
                cell->GetComponent<ShardConversionWrestlerRow>()->SetData(*As<ShardConversionRowData>(data));
            };
        }
        row->sources.Add(source);
    }
    scroller->SetData(rows);
    scroller->Reset(keepPosition);
    Switch(emptyDataGroup, rows.empty());
    UpdateShardConvertAmountUI();
}

// ---- Choosing

void ShardConvertTabController::IncreaseShardConvertToTargetAmount(int target)
{
    if (!m_picks.IncreaseTo(std::min(target, shardRequire - mainWrestlerShardAmount))) return;
    PlaySound(increaseClickSound);
    superStarShardFrame->ActiveIncreaseVFX();
    UpdateShardConvertAmountUI();
}
void ShardConvertTabController::DecreaseShardConvertToTargetAmount(int target)
{
    if (target <= 0 && !m_picks.IsEmpty()) m_picks.Clear();
    else if (!m_picks.DecreaseTo(target)) return;
    PlaySound(increaseClickSound);
    UpdateShardConvertAmountUI();
}
void ShardConvertTabController::ResetShardPicked()
{
    m_picks.Clear();
    UpdateShardConvertAmountUI();
}
void ShardConvertTabController::SetSelectedSS(const ShardPicks::Source& source)
{
    m_picks.Toggle(*source);
    UpdateShardConvertAmountUI();
}
void ShardConvertTabController::OnClickSelectButton()
{
    m_picks.SelectAll(!m_picks.HasSelected());
    UpdateShardConvertAmountUI();
}
void ShardConvertTabController::OnClickMaxButton() { IncreaseShardConvertToTargetAmount(shardRequire); }

void ShardConvertTabController::OnClickRefreshButton()
{
    Ask(Warning::ResetShard, {"!!R56_RESET_SHARD_POPUP_TITLE", "!!R56_RESET_SHARD_POPUP_MESSAGE"},
        Bind(this, &ShardConvertTabController::ResetShardPicked));
}

// ---- Plus and minus. The longer one is held, the faster it counts.

static constexpr float kFasterEachSecond = 9, kBetweenSteps = 0.5f;

void ShardConvertTabController::Hold(int direction)
{
    if (!m_picks.HasSelected()) return;
    m_direction = direction;
    levelHoldingValue = lastLevelHoldingSpeed = 0;
    leveupSpeed = 1;
}

void ShardConvertTabController::OnFrame()
{
    if (!m_direction) return;
    leveupSpeed += Clock::UnscaledDelta() * kFasterEachSecond;
    levelHoldingValue += Clock::UnscaledDelta() * leveupSpeed;
    if (levelHoldingValue - lastLevelHoldingSpeed <= kBetweenSteps) return;
    lastLevelHoldingSpeed = levelHoldingValue;
    if (levelHoldingValue >= 1) Step(int(levelHoldingValue));
}

void ShardConvertTabController::OnPointerUp()
{
    if (m_direction && levelHoldingValue < 1) Step(1);
    m_direction = 0;
}

void ShardConvertTabController::Step(int amount)
{
    const int now = m_picks.WholeShards();
    if (m_direction < 0) {
        DecreaseShardConvertToTargetAmount(now - amount);
        if (m_picks.IsEmpty()) m_direction = 0;
    } else if (m_picks.CanMake(now + 1)) {
        IncreaseShardConvertToTargetAmount(now + amount);
    } else {
        m_direction = 0;
        if (!IsEnoughShard()) ShowNotEnough();
    }
}

void ShardConvertTabController::ShowNotEnough() { Tell("!!R56_NOT_ENOUGH_SHARD_POPUP_TITLE", "!!R56_NOT_ENOUGH_SHARD_POPUP_MESSAGE"); }

bool ShardConvertTabController::IsEnoughShard() const { return mainWrestlerShardAmount + m_picks.WholeShards() >= shardRequire; }

// A tap on the others still tells what is missing.
static void ShowAsUseful(const Ref<CanvasGroup>& button, bool isUseful) { button->SetAlpha(isUseful ? 1 : 0.5f); }

void ShardConvertTabController::UpdateShardConvertAmountUI()
{
    if (!mainWrestler) return;
    const int picked = m_picks.WholeShards(), all = mainWrestlerShardAmount + picked;
    shardConvertAmountText->SetText(Format("+{0}", picked));
    superStarShardFrame->SetShardText(HeldOfNeeded(all, shardRequire));
    ShowAsUseful(enhanceButton, CanEnhanceOrEvo(/*showInfo=*/false));
    const bool canAdd = !IsEnoughShard() && m_picks.CanMake(picked + 1);
    ShowAsUseful(plusButton, canAdd);
    ShowAsUseful(maxButton, canAdd);
    ShowAsUseful(minusButton, !m_picks.IsEmpty());
    ShowAsUseful(selectButton, !m_picks.Sources().empty());
    selectBtnText->SetText(ZQXLocalization::Get(m_picks.HasSelected() ? "!!R56_DESELECT_ALL" : "!!R56_SELECT_ALL"));
    Switch(refreshObj, !m_picks.IsEmpty());
    for (const Ref<SceneObject>& cell : scroller->GetActiveCells())
        if (const Ref<ShardConversionWrestlerRow> row = cell->GetComponent<ShardConversionWrestlerRow>()) row->Refresh();
}

// ---- Evolving

int64_t ShardConvertTabController::Cost() const
{
    return EvoParams::Instance().EvoCostInSoftCurrency(mainWrestler->Form->Rarity() - 1, mainWrestler->Form->Tier());
}

// The first token of which the player has too few, by its id.
static std::optional<std::string> MissingToken(const WrestlerItem& wrestler)
{
    const EvoRequiredTokenInfo needed = EvoTableDataManager::Instance().GetEvoRequiredTokenInfo(wrestler.Form->EvoParameter());
    for (const auto& [id, amount] : needed.GetRequiredTokenAmounts()) {
        const Ptr<TokenData> token = TokenDataManager::Instance().GetData(id, true);
        if (!token || PlayerInfoScript::Resources().GetTokenCount(token) < amount) return token ? id : std::string();
    }
    return std::nullopt;
}

bool ShardConvertTabController::CanEnhanceOrEvo(bool showInfo)
{
    if (!mainWrestler) return false;
    const bool isLocked =
        mainWrestler->InFightCard || mainWrestler->InFactionFeud || FactionInvasionManager_R28::IsWrestlerUsedInInvasion(*mainWrestler);
    if (isLocked) {
        if (showInfo) UpgradeRules::ShowIfLocked(*mainWrestler, /*byInvasion=*/true);
        return false;
    }
    if (!mainWrestler->IsMaxLevel() || !mainWrestler->IsAllMovesAtMaxLevel()) {
        if (showInfo) UpgradeRules::ShowWhatIsNotAtMax(*mainWrestler);
        return false;
    }
    if (const std::optional<std::string> token = MissingToken(*mainWrestler)) {
        using Requirement = RosterSuperstarTokensRequirementController;
        if (showInfo && !token->empty())
            UIManager::Instance()->QueuePush(
                Requirement::PREFAB_NAME, New<ScreenInfo>(ScreenInfo{{Requirement::Info_Current_Wrestler, mainWrestler},
                                              {Requirement::Info_Upsell_Type, Requirement::UpsellType::TokenRequirement},
                                              {Requirement::Info_Current_Token, *token}}));
        return false;
    }
    if (!IsEnoughShard()) return false;
    if (PlayerInfoScript::Resources().SoftCurrency() >= Cost()) return true;
    if (showInfo)
        SimplePopupController::Instance()->ShowNotEnoughSoftCurrencyLong(
            ZQXLocalization::Get("!!NEED_MONEY_DESCRIPTION"), Cost(), true, ZQXLocalization::Get("!!NEED_MONEY_TITLE"));
    return false;
}

void ShardConvertTabController::OnCickEnhanceButton()
{
    if (CanEnhanceOrEvo(/*showInfo=*/true))
        Ask(Warning::ShardConversionConfirm, {"!!R56_SHARDCONVERT_CONFIRM_POPUP_TITLE", "!!R56_SHARDCONVERT_CONFIRM_POPUP_MESSAGE"},
            Bind(this, &ShardConvertTabController::EvoWrestler));
}

// The popup goes, and the page below it evolves the superstar.
void ShardConvertTabController::EvoWrestler()
{
    if (!shardConversionPopupController) return;
    const Map<Ptr<WrestlerItem>, int> bySuperstar = m_picks.BySuperstar();
    const Map<std::string, int> byID = m_picks.ByID();
    const auto cache = New<ShardConversionCacheData>();
    cache->wrestler = mainWrestler;
    cache->converted = bySuperstar;
    PlayerInfoScript::State().shardConversionCacheData = cache;
    m_picks.Clear();
    shardConversionPopupController->BeginEvo(byID, bySuperstar);
}

void ShardConvertTabController::OnClickInfoButton()
{
    std::string text = ZQXLocalization::Get("!!R56_SHARD_CONVERT_TOOLTIP_INFO");
    for (const Ptr<WrestlerTierData>& tier : WrestlerTierDataManager::Instance().GetDatabase()) {
        const float percent = tier->ConversionRate() > 0 ? 100.0f / float(tier->ConversionRate()) : 0;
        text = ReplaceAll(text, Format("<p{0}Percent>", tier->Priority()), Fraction(std::round(percent * 100) / 100));
        text = ReplaceAll(text, Format("<p{0}ConvertRate>", tier->Priority()), Format("{0}", tier->ConversionRate()));
    }
    UIToolTipController::Instance()->Show(toolTipParent, {.tailDirection = UIToolTipController::TailDirection::Right}, text);
}
