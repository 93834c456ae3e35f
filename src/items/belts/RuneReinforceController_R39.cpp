#include "items/belts/RuneReinforceController_R39.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/EngineUtils.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/core/Reset.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltRuneCurrencyController_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/RuneEffectData.h"
#include "items/belts/RuneItem_R39.h"
#include "items/belts/RuneLevelData.h"
#include "items/belts/RuneRarityData.h"
#include "items/belts/RuneTileScript_R39.h"
#include "items/CurrencyData.h"
#include "items/EquipmentRequests.h"
#include "items/ItemEvents.h"
#include "net/RequestBuilder.h"
#include "store/purchase/LKIAPManager.h"
#include "store/vip/PlayerSubsData.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(RuneReinforceEffectTile_R39)
{
    TEMPLATE("Prefabs/Runes/Growth");
    FIELDS(mEffectDescLbl, mEffectValueLbl)
    OPTIONAL_FIELDS(mNextEffectValueLbl, mMaxValueLbl, mTweenEffectUpgraded)
}
DESCRIBE(RuneReinforceController_R39)
{
    TEMPLATE("Prefabs/frontEnd_rune_reinforce_popup");
    FIELDS(mRuneTile, runeName, effects, mUpgradeChanceLbl, textLevelUpDetail, mUpgradeCurrencyLbl, levelUpX1Button, levelUpX10Button)
    OPTIONAL_FIELDS(mUpgradeCurrencyIcon, mUpgrade_x10_lbl, runeCurrency, levelUpInfo, maxGroup, subsGroup, levelUpChangeDesc,
        mTweenProgressBarIncrease, mTweenLevelUpSuccess, mTweenLevelUpFailed)
    BUTTONS(OnClickUpgrade, OnClickUpgradeMulti, OnClickSubs)
}

static const ScreenFacts s_facts(
    "frontEnd_rune_reinforce_popup", {.barWhenLeft = TitleBarStays::WhenClosing, .barWhenItComes = TitleBarStays::Always});

static std::string s_runeId; // of the rune that was opened last
static const OnReload s_reset([] { s_runeId.clear(); });

void RuneReinforceController_R39::OnUpgradeFailedIfScreenNull()
{
    if (const Ptr<RuneItem_R39> rune = BeltRuneManager_R39::GetBeltRuneManager()->GetRuneItem(s_runeId))
        LKAnalyticsManager::Instance()->TrackingRuneProgression(rune, "LevelUp", false);
}

void RuneReinforceEffectTile_R39::Populate(
    const std::string& name, const std::string& value, const std::string& next, const std::string& most, bool isRaised)
{
    Write(mEffectDescLbl, name);
    Write(mEffectValueLbl, next.empty() ? value : Format("{0}  >  {1}", value, next));
    Switch(mMaxValueLbl, !most.empty());
    Write(mMaxValueLbl, most);
    mEffectValueLbl->SetColor(isRaised ? Color{0.48f, 0.88f, 0.63f, 1} : Color{1, 1, 1, 1});
    if (isRaised) PlayTween(mTweenEffectUpgraded);
}

// ---- What it says

Routine RuneReinforceController_R39::PushRoutine(Ptr<ScreenInfo> info)
{
    mRuneItem = info->Get<Ptr<RuneItem_R39>>("rune_item");
    s_runeId = mRuneItem->ID;
    triesLeft = 0;
    isCanceled = false;
    if (const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData("BuffRuneCurrency"))
        currency->LoadTextureToImage(mUpgradeCurrencyIcon);
    Populate(/*isRaised=*/false);
    ShowSubscription();
    co_await UIScreen::PushRoutine(info);
}

void RuneReinforceController_R39::OnFocus()
{
    if (runeCurrency) runeCurrency->RefreshUi();
    ShowSubscription();
    UIScreen::OnFocus();
}

void RuneReinforceController_R39::OnEnabled()
{
    ICMultiplayerEvent::onUpgradeRune += Bind(this, &RuneReinforceController_R39::OnUpgradeRuneCallback);
}
void RuneReinforceController_R39::OnDisabled()
{
    ICMultiplayerEvent::onUpgradeRune -= Bind(this, &RuneReinforceController_R39::OnUpgradeRuneCallback);
}

Ptr<RuneLevelData> RuneReinforceController_R39::GetRuneNextLevelData() const
{
    return mRuneItem->IsMaxLevel() ? nullptr : RuneLevelDataManager_R39::Instance().GetData(std::to_string(mRuneItem->NextLevel()));
}

int RuneReinforceController_R39::UpgradeCost() const
{
    const Ptr<RuneLevelData> next = GetRuneNextLevelData();
    return next ? next->GetCostUpgrade(mRuneItem->data->StarLvl()) : 0;
}

void RuneReinforceController_R39::Populate(bool isRaised)
{
    mRuneTile->Populate(mRuneItem, nullptr);
    Write(runeName, mRuneItem->data->Name());
    ShowEffects(isRaised);
    const Ptr<RuneLevelData> next = GetRuneNextLevelData();
    Switch(levelUpInfo, bool(next));
    Switch(maxGroup, !next);
    Write(mUpgradeChanceLbl, next ? ZQXLocalization::Fill("!!R39_UPGRADE_RUNE_DESC", next->Desc()) : "");
    const bool isMilestone = next && mRuneItem->IsMilestoneLevel(mRuneItem->NextLevel());
    Switch(textLevelUpDetail, isMilestone);
    Write(textLevelUpDetail, ZQXLocalization::Get(mRuneItem->IsUnlockNewEffectWhenLevelUp() ? "!!R41_MEDAL_LEVEL_UP_NEW_SUBSTAT_DESC"
                                                                                            : "!!R41_MEDAL_LEVEL_UP_UPGRADE_SUBSTAT_DESC"));
    ShowButtons();
}

// How often a secondary effect has been raised stands behind its name.
static std::string NameOfSecond(const SecondEffectData& effect, const BuffRuneEffectData& row)
{
    return effect.Level > 1 ? Format("{0} <color=#00C3FF>({1})</color>", row.Name(), effect.Level - 1) : row.Name();
}

void RuneReinforceController_R39::ShowEffects(bool isRaised)
{
    size_t place = 0;
    const auto add = [&](const std::string& name, const std::string& value, const std::string& next = {}, const std::string& most = {}) {
        if (place >= effects.size()) return;
        Switch(effects[place], true);
        effects[place++]->Populate(name, value, next, most, isRaised && !value.empty());
    };
    const RuneItem_R39& rune = *mRuneItem;
    if (const Ptr<BuffRuneEffectData> effect = rune.data->PrimaryEffect()) {
        const auto valueAt = [&](int level) { return effect->ValueText(rune.PrimaryEffectValue(level)); };
        add(effect->Name(), valueAt(rune.Level), rune.IsMaxLevel() ? "" : valueAt(rune.NextLevel()),
            rune.IsMaxLevel() ? "" : ZQXLocalization::Fill("!!R39_RUNE_VAL_MAX_DESC", valueAt(RuneItem_R39::kMaxLevel)));
    }
    for (const SecondEffectData& extra : rune.data->SecondEffects())
        if (const Ptr<BuffRuneEffectData> effect = extra.EffectData()) add(NameOfSecond(extra, *effect), effect->ValueText(extra.Value));
    if (const Ptr<RuneRarityData> rarity = rune.data->RarityData())
        for (const int level : rarity->MilestoneLeftToUnlockEffect(rune.Level))
            add(ZQXLocalization::Get("!!R39_BUFF_RUNE_UPGRADE_BONUS_SUBSTAT"), ZQXLocalization::Fill("!!R39_PLATE_LEVEL_TITLE", level));
    for (; place < effects.size(); ++place) Switch(effects[place], false);
}

void RuneReinforceController_R39::ShowButtons()
{
    const bool isIdle = !m_run;
    levelUpX1Button->SetInteractable(isIdle);
    levelUpX10Button->SetInteractable(isIdle);
    Write(mUpgradeCurrencyLbl, EngineUtils::FormatTruncateLargeNum(UpgradeCost()));
    Write(mUpgrade_x10_lbl, ZQXLocalization::Fill("!!R39_UPGRADE_RUNE_MULTI_BTN", isIdle ? MAX_UPGRADE_TIME : triesLeft));
    if (runeCurrency) runeCurrency->RefreshUi();
}

// ---- Trying

void RuneReinforceController_R39::Begin(int tries)
{
    if (m_run || !GetRuneNextLevelData()) return;
    isCanceled = false;
    m_run = StartRoutine(Try(tries));
}

// One try after the other, each once the last one has been seen to fail. Also a lost request ends its try.
Routine RuneReinforceController_R39::Try(int tries)
{
    bool success = false;
    for (triesLeft = tries; triesLeft > 0 && !success && !isCanceled;) {
        if (PlayerInfoScript::Resources().GetCurrencyAmount("BuffRuneCurrency") < UpgradeCost()) {
            LKIAPManager::ShowNotEnoughCurrency("BuffRuneCurrency");
            break;
        }
        --triesLeft;
        ShowButtons();
        m_answer.reset();
        const Ptr<TFServerOp> request = Multiplayer::UpgradeRune(mRuneItem->ID, mRuneItem->beltID);
        request->IfLost(Bind(this, [](RuneReinforceController_R39& self, bool) {
            self.isCanceled = true;
            self.m_answer = false;
        }));
        Multiplayer::ExecuteWithBlocking(request);
        PlaySound("Sounds/Filling");
        co_await PlayToEnd(mTweenProgressBarIncrease);
        co_await Until([this] { return m_answer.has_value(); });
        success = *m_answer;
        PlaySound(success ? "Sounds/LevelUp" : "Sounds/Refused");
        co_await PlayToEnd(success ? mTweenLevelUpSuccess : mTweenLevelUpFailed);
    }
    triesLeft = 0;
    m_run = {};
    Populate(success);
}

void RuneReinforceController_R39::Back()
{
    if (m_run) isCanceled = true;
    else UIScreen::Back();
}

// ---- The subscription that helps

void RuneReinforceController_R39::ShowSubscription()
{
    const Ptr<PlayerSubsData> group = PlayerInfoScript::Player().GetPlayerSubsData(MiscParams::Instance().RuneUpgradeSubs);
    Switch(subsGroup, bool(group));
    if (group)
        Write(levelUpChangeDesc,
            ZQXLocalization::Get(group->IsSubscriber() ? "!!R41_RUNE_LEVEL_UP_IMPROVED" : "!!R41_RUNE_LEVEL_UP_UNIMPROVED"));
}

void RuneReinforceController_R39::OnClickSubs()
{
    const std::string& id = MiscParams::Instance().RuneUpgradeSubs;
    const Ptr<PlayerSubsData> group = PlayerInfoScript::Player().GetPlayerSubsData(id);
    if (group && !group->IsSubscriber())
        UIManager::Instance()->QueuePush("frontEnd_subs_offer_details_r32", New<ScreenInfo>(ScreenInfo{{"sub_group_id", id}}));
}
