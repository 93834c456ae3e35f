#include "items/posters/LevelUpTabController_R57.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "engine/core/Format.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "items/EquipmentRequests.h"
#include "items/posters/MomentPosterItem.h"
#include "items/posters/MomentPosterTileScript_R57.h"
#include "net/RequestBuilder.h"
#include "net/TFServerOp.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/WrestlerTierData.h"
#include "superstars/shards/ShardConversionRow.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/effects/VFXManager.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/ProgressBar.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/HeldOfNeeded.h"

#include <tuple>

DESCRIBE(LevelUpTabController_R57)
{
    FIELDS(scroller, emptyDataGroup, posterAnchor, posterTemplate, progress, trail, selectButtonText, levelCountText, levelText)
    FIELDS(momentCoinText, softCurrencyText, maxLevelText, momentCoinMark, softCurrencyMark, currencyGroup, buttonGroup, maxLevelGroup,
        infoTarget)
    FIELDS(nextLevelButton, nextLevelAnchor, levelUpButton, selectButton, plusButton, minusButton, maxButton)
    OPTIONAL_FIELDS(levelUpSound)
    BUTTONS(OnClickButtonPlus, OnClickButtonMinus, OnClickButtonMax, OnClickSelectButton, OnClickLevelUp, OnClickInfoButton)
    BUTTONS(OnClickSearchLevel)
}

static constexpr double kBetweenPresses = 0.7;

// ---- Filling

void LevelUpTabController_R57::Populate(const std::string& posterItemId, const Ref<MomentPosterDetailController_R57>&)
{
    const LKResourceData& owned = PlayerInfoScript::Resources();
    momentPosterItem = owned.MomentPosters.Find([&](const Ptr<MomentPosterItem>& poster) { return poster->ID == posterItemId; });
    if (!momentPosterItem) return;
    currentCurrency = owned.SoftCurrency();
    currentToken = owned.GetCurrencyAmount(GameConstants::MOMENT_COIN_ID);
    m_isSent = false;
    if (!m_tile) m_tile = Instantiate(posterTemplate, posterAnchor)->GetComponent<MomentPosterTileScript_R57>();
    m_tile->Populate(momentPosterItem, nullptr, MomentPosterTileMode::Default);

    m_plan.Begin(momentPosterItem, FindGivers());
    const bool isAtTop = momentPosterItem->Level >= m_plan.TopLevel();
    Switch(currencyGroup, !isAtTop);
    Switch(buttonGroup, !isAtTop);
    Switch(nextLevelButton, !isAtTop);
    Switch(maxLevelGroup, isAtTop);
    const bool hasMoreStars = momentPosterItem->Rarity < MomentPosterRarityDataManager::Instance().GetMaxRarity();
    Write(maxLevelText, ZQXLocalization::Get(hasMoreStars ? "!!R57_MAX_LEVEL_DESC" : "!!R57_MAX_LEVEL_RARITY_DESC"));
    if (isAtTop) Empty(nextLevelAnchor);
    else VFXManager::ReplaceAt(nextLevelAnchor, "R57/FX_NextLevelTooltip");
    ReloadData();
    UpdateBarAmountUI(/*isFresh*/ true);
}

// Its superstars who have shards, the most precious first.
List<PosterLevelPlan::Giver> LevelUpTabController_R57::FindGivers() const
{
    List<PosterLevelPlan::Giver> givers;
    const bool isAtTop = !momentPosterItem->RarityData || momentPosterItem->Level >= momentPosterItem->RarityData->MaxLevel;
    for (const std::string& group : momentPosterItem->WrestlerIDs()) {
        const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(group);
        const auto isKnown = [&](const PosterLevelPlan::Giver& giver) { return giver->wrestler == superstar; };
        if (!superstar || superstar->GetAmountOfShard() < 1 || givers.Any(isKnown)) continue;
        const auto giver = New<ShardConversionWrestlerTileData>();
        giver->wrestler = superstar;
        giver->isSelected = !isAtTop;
        giver->owned = superstar->GetAmountOfShard();
        giver->rate = std::max(0, superstar->Form->SSGroup()->GetTierRateLevelPoster());
        givers.Add(giver);
    }
    const auto rankOf = [](const PosterLevelPlan::Giver& giver) {
        const WrestlerItem& superstar = *giver->wrestler;
        return std::tuple(superstar.Form->SSGroup()->GetTierClassPriority(),
            superstar.Form->TierRarityToInt() * 10 + superstar.StartedRarity, giver->owned);
    };
    StableSort(givers, [&](const auto& a, const auto& b) { return rankOf(a) > rankOf(b); });
    return givers;
}

void LevelUpTabController_R57::ReloadData()
{
    List<Ptr<MultiViewScrollerData>> rows;
    Ptr<ShardConversionRowData> row;
    for (const PosterLevelPlan::Giver& giver : m_plan.Givers()) {
        if (!row || row->sources.Count() == ShardConversionRowData::CELL_COUNT) {
            rows.Add(row = New<ShardConversionRowData>());
            row->mode = WrestlerTileMode::LevelUpTabActiveR57;
            row->isAtMaxLevel = momentPosterItem->Level >= m_plan.TopLevel();
            row->tapped = Bind(this, &LevelUpTabController_R57::SetSelectedSS);
            row->DataPopulateCallback = [](Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> data, Ref<SceneObject> cell) {
                cell->GetComponent<ShardConversionWrestlerRow>()->SetData(*As<ShardConversionRowData>(data));
            };
        }
        row->sources.Add(giver);
    }
    scroller->SetData(rows);
    scroller->Reset(/*keepPosition=*/false);
    Switch(emptyDataGroup, rows.empty());
}

// ---- The plan

// A tap on a pale one still tells what is missing.
static void ShowAsUseful(const Ref<CanvasGroup>& button, bool isUseful) { button->SetAlpha(isUseful ? 1 : 0.5f); }

void LevelUpTabController_R57::UpdateBarAmountUI(bool isFresh)
{
    const int levels = m_plan.Levels();
    const GroupLevelMilestone milestone = m_plan.Milestone();
    Write(levelCountText, Format("+{0}", levels));
    Write(levelText, Format(levels ? "{0} <color=@mint>{1}</color>/{2}" : "{0} <color=white>{1}</color>/{2}",
                         ZQXLocalization::Get("!!R57_LEVEL_TEXT"), milestone.level, m_plan.TopLevel()));

    progress->SetText(milestone.levelData ? Format("{0}/{1}", Grouped(milestone.currentEXP), Grouped(milestone.maxProgressEXP))
                                          : ZQXLocalization::Get("!!R57_MAX_LEVEL_TEXT"));
    UpdateCurrencyData();
    UpdateStateButton();
    UpdateShardAmountUI();
    if (isFresh) UpdateProgressBar(levels);
}

void LevelUpTabController_R57::UpdateCurrencyData()
{
    const PosterLevelPlan::Cost price = m_plan.Price();
    Write(softCurrencyText, HeldOfNeeded(currentCurrency, price.soft));
    Write(momentCoinText, HeldOfNeeded(currentToken, price.moment));
    Switch(softCurrencyMark, price.soft > 0);
    Switch(momentCoinMark, price.moment > 0);
}

void LevelUpTabController_R57::UpdateStateButton()
{
    ShowAsUseful(plusButton, !IsMaxLevelUp());
    ShowAsUseful(maxButton, !CheckMaxCoin());
    ShowAsUseful(minusButton, m_plan.Levels() > 0);
    ShowAsUseful(levelUpButton, IsEnoughCurrency());
    ShowAsUseful(selectButton, !m_plan.Givers().empty());
}

void LevelUpTabController_R57::UpdateShardAmountUI()
{
    Write(selectButtonText, ZQXLocalization::Get(m_plan.HasSelected() ? "!!R56_DESELECT_ALL" : "!!R56_SELECT_ALL"));
    for (const Ref<SceneObject>& cell : scroller->GetActiveCells())
        if (const Ref<ShardConversionWrestlerRow> row = cell->GetComponent<ShardConversionWrestlerRow>()) row->Refresh();
}

bool LevelUpTabController_R57::IsMaxLevelUp() const { return m_plan.Levels() >= m_plan.ReachableLevels(); }
bool LevelUpTabController_R57::CheckMaxCoin() const { return m_plan.Levels() >= m_plan.PayableLevels(Purse()); }
bool LevelUpTabController_R57::IsEnoughCurrency() const { return m_plan.Levels() > 0 && m_plan.Levels() <= m_plan.PayableLevels(Purse()); }

void LevelUpTabController_R57::MoveBar(float part, float seconds)
{
    Switch(trail, part != progress->GetSlider()->GetValue());
    m_bar = Tween::Slide(progress->GetSlider(), part, seconds);
    m_bar.OnEnd(Bind(this, [](LevelUpTabController_R57& self) { Switch(self.trail, false); }));
}

// It fills to its end and begins anew for a new level.
void LevelUpTabController_R57::UpdateProgressBar(int levelsBefore)
{
    m_bar.Stop();
    const GroupLevelMilestone milestone = m_plan.Milestone();
    const float part = milestone.maxProgressEXP > 0 ? std::min(float(milestone.currentEXP) / float(milestone.maxProgressEXP), 1.0f) : 1;
    if (m_plan.Levels() <= levelsBefore) return MoveBar(part, 0.5f);
    MoveBar(1, 0.3f);
    m_bar.OnEnd(Bind(this, [part](LevelUpTabController_R57& self) {
        self.progress->SetFillAmount(0);
        self.MoveBar(part, 0.3f);
    }));
}

bool LevelUpTabController_R57::IsTooSoon()
{
    if (!momentPosterItem || m_isSent || Clock::Real() < timeToClickButton) return true;
    timeToClickButton = Clock::Real() + kBetweenPresses;
    return false;
}

void LevelUpTabController_R57::ShowNotEnough(const Ref<CanvasGroup>& button)
{
    UIToolTipController::Instance()->Show(&button->GetObject(), {}, ZQXLocalization::Get("!!R57_TOOLTIP_NOT_ENOUGHT_SHARD"));
}

// ---- Buttons

void LevelUpTabController_R57::OnClickButtonPlus()
{
    if (IsTooSoon()) return;
    const int before = m_plan.Levels();
    m_plan.SetLevels(before + 1);
    if (m_plan.Levels() == before) return ShowNotEnough(plusButton);
    UpdateBarAmountUI(false);
    UpdateProgressBar(before);
}

void LevelUpTabController_R57::OnClickButtonMinus()
{
    if (IsTooSoon() || m_plan.Levels() == 0) return;
    m_plan.SetLevels(m_plan.Levels() - 1);
    UpdateBarAmountUI(true);
}

void LevelUpTabController_R57::OnClickButtonMax()
{
    if (IsTooSoon()) return;
    const int before = m_plan.Levels();
    if (m_plan.ReachableLevels() == 0) return ShowNotEnough(maxButton);
    m_plan.SetLevels(std::max(before, m_plan.PayableLevels(Purse())));
    UpdateBarAmountUI(false);
    UpdateProgressBar(before);
}

void LevelUpTabController_R57::OnClickSelectButton()
{
    if (!momentPosterItem || m_isSent) return;
    m_plan.SelectAll(!m_plan.HasSelected());
    UpdateBarAmountUI(true);
}

void LevelUpTabController_R57::SetSelectedSS(const PosterLevelPlan::Giver& giver)
{
    if (momentPosterItem->Level >= m_plan.TopLevel() || IsTooSoon()) return;
    m_plan.Toggle(*giver);
    UpdateBarAmountUI(true);
}

void LevelUpTabController_R57::OnClickLevelUp()
{
    if (IsTooSoon()) return;
    const PosterLevelPlan::Cost price = m_plan.Price();
    if (currentCurrency < price.soft || currentToken < price.moment) {
        const bool lacksMoments = currentToken < price.moment;
        return SimplePopupController::Instance()->ShowNotEnoughMomentCoinLong(lacksMoments ? GameConstants::MOMENT_COIN_ID : "SoftCurrency",
            ZQXLocalization::Get("!!NEED_MONEY_DESCRIPTION"), lacksMoments ? price.moment : price.soft, true,
            ZQXLocalization::Get("!!NEED_MONEY_TITLE"));
    }
    if (!IsEnoughCurrency() || m_plan.ShardsByID().empty()) return;
    const Value shards = ValueMap();
    for (const auto& [id, amount] : m_plan.ShardsByID()) shards.Set(id, amount);
    m_isSent = true; // until the tab is filled again
    ShowAsUseful(levelUpButton, false);
    Multiplayer::ExecuteWithBlocking(Multiplayer::LevelUpMomentPoster(
        momentPosterItem->ID, shards, Bind(this, [](LevelUpTabController_R57& self, bool success, const Value&) {
            if (success) PlaySound(self.levelUpSound);
            else {
                self.m_isSent = false;
                self.UpdateStateButton();
            }
        }))->AlsoIfLost());
}

void LevelUpTabController_R57::OnClickInfoButton()
{
    std::string text = ZQXLocalization::Get("!!R57_SHARD_CONVERT_TOOLTIP_INFO");
    for (const Ptr<WrestlerTierData>& tier : WrestlerTierDataManager::Instance().GetDatabase())
        text = ReplaceAll(text, Format("<p{0}ConvertRate>", tier->Priority()), std::to_string(tier->RateLevelPoster()));
    UIToolTipController::Instance()->Show(infoTarget, {.tailDirection = UIToolTipController::TailDirection::Right}, text);
}

void LevelUpTabController_R57::OnClickSearchLevel()
{
    const int level = momentPosterItem->Level, levels = m_plan.Levels();
    UIToolTipController::Instance()->Show(nextLevelAnchor->GetTransform().GetPosition(),
        {.tailDirection = UIToolTipController::TailDirection::Auto},
        ZQXLocalization::Fill("!!R57_NEXT_LEVEL_TOOLTIP", level, level + std::max(levels, 1)), momentPosterItem, level, levels);
}
