#include "factions/boss/BossAbilityData.h"

#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/rules/BoostController.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "data/FlatTable.h"
#include "data/tables/BossAbility_generated.h"
#include "data/tables/BossAbilityTriggerScript_generated.h"
#include "engine/core/Any.h"
#include "factions/boss/BossAbilityItem.h"

FLAT_TABLE(0, BossAbilityDataManager, "db_BossAbility.bin", BossAbilityFlatBuffer, ID)
FLAT_TABLE(0, BossTriggerScriptDataManager, "db_BossAbilityTriggerScript.bin", BossAbilityTriggerScriptFlatBuffer, ID)

void BossTriggerScriptData::Populate(const BossAbilityTriggerScriptFlatBufferDataRaw& raw)
{
    using enum BossScriptType;
    ScriptType = Parse(View(raw.A0()), None);
    BMKey = View(raw.G1());
    m_description = View(raw.A1());
    m_damage = raw.A3();
    m_extraDamage = raw.A4();
    m_flags[0] = raw.B0() == 1;
    m_flags[1] = raw.B1() == 1;
    const bool hasLimit = ScriptType == DealDamageBasedOnTurns || ScriptType == DealDamageBasedOnGems ||
                          ScriptType == DealDamageBasedOnMP || ScriptType == ModGemsAllGemBoards;
    m_turns = raw.B2() < 1 && hasLimit ? kNoLimit : raw.B2();
    m_amount = raw.B3();
    const std::string_view texts[] = {View(raw.B4()), View(raw.B5()), View(raw.B6()), View(raw.B7()), View(raw.B8()), View(raw.B9())};
    std::ranges::copy(texts, m_texts);
}

// ---- What it does to whom

// Boosts count only in the ring.
int64_t BossTriggerScriptData::Boosted(int64_t damage) const
{
    if (!SceneFlowManager::InBattleScene() || !BoostController::Instance()) return damage;
    return BoostController::Instance()->ApplyMoveDamage(PlayerType::Opponent, int(damage), {.bossMove = true});
}

int64_t BossTriggerScriptData::ExtraOfTurns() const
{
    const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
    return int64_t(std::min(session ? session->GetTotalBossTurn() : 1, m_turns)) * m_extraDamage;
}

double BossTriggerScriptData::GetTotalBossDamage(int maxHP, bool useStored) const
{
    using enum BossScriptType;
    if (useStored) return m_total;
    if (ScriptType == HealSelf) return 0;
    int64_t total = m_damage;
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    if ((ScriptType == DealDamageBasedOnGems || ScriptType == DealDamageBasedOnMP) && battle) total = battle->GetRealtimeBossDamage(ID);
    if (ScriptType == DealDamageBasedOnTurns) {
        const bool isShare = m_texts[1] != "Flat" && maxHP > 0;
        total += isShare ? ExtraOfTurns() * maxHP / 100 : ExtraOfTurns();
    }
    return m_total = double(total > 0 ? Boosted(total) : total);
}

void BossAbilityData::Populate(const BossAbilityFlatBufferDataRaw& raw)
{
    Name = View(raw.A0());
    Icon = "UI/R53/Icon/Move/" + std::string(View(raw.A2()));
    NormalAnimation = View(raw.B0());
    FinisherAnimation = View(raw.B1());
    m_scriptID = View(raw.C0());
}

Ptr<BossTriggerScriptData> BossAbilityData::bossScript() const { return BossTriggerScriptDataManager::Instance().GetData(m_scriptID); }

bool BossAbilityItem::Exist(std::string_view abilityId) const
{
    const Ptr<BossAbilityData> other = abilityId.empty() ? nullptr : BossAbilityDataManager::Instance().GetData(abilityId);
    const auto typeOf = [](const BossAbilityData& move) {
        const Ptr<BossTriggerScriptData> script = move.bossScript();
        return script ? std::optional(script->ScriptType) : std::nullopt;
    };
    return Form && other && typeOf(*Form) == typeOf(*other);
}

// How a move is played, and what it is for: hurting, helping the boss or hindering the players.
static constexpr struct {
    BossScriptType type;
    BossAnimationStyle animation;
    const char* icon;
} kStyles[] = {
    {BossScriptType::DealDamageBasedOnTurns, BossAnimationStyle::BasicHit, "damage"},
    {BossScriptType::HealSelf, BossAnimationStyle::Buff, "heal"},
    {BossScriptType::Shield, BossAnimationStyle::Buff, "buff"},
    {BossScriptType::DamageLimiter, BossAnimationStyle::Buff, "buff"},
    {BossScriptType::FreezesMoves, BossAnimationStyle::Debuff, "debuff"},
    {BossScriptType::IncreaseMPCost, BossAnimationStyle::Debuff, "debuff"},
    {BossScriptType::DebuffsStatsTargetedGem, BossAnimationStyle::Debuff, "debuff"},
    {BossScriptType::SlowBossbreakerTimer, BossAnimationStyle::Debuff, "debuff"},
    {BossScriptType::ModGemsAllGemBoards, BossAnimationStyle::Debuff, "debuff"},
};

BossAnimationStyle BossAbilityData::AnimStyle() const
{
    if (const Ptr<BossTriggerScriptData> script = bossScript())
        for (const auto& style : kStyles)
            if (style.type == script->ScriptType) return style.animation;
    return BossAnimationStyle::Damage;
}

std::string BossAbilityData::MoveStyleURL() const
{
    const Ptr<BossTriggerScriptData> script = bossScript();
    if (!script) return "dummy_icon";
    const char* icon = "damage";
    for (const auto& style : kStyles)
        if (style.type == script->ScriptType) icon = style.icon;
    return std::string("UI/R53/Icon/Move/style_") + icon + "_icon";
}

// ---- Animations

static Routine LoadMove(
    const Ptr<BossAbilityData>& move, HeldBundle& place, const std::string& animation, HeldBundle::Done done, Any parameter)
{
    const std::string bundle = LKAssetBundleDownloader::GetAbilityAssetBundleName(animation);
    return HeldBundle::Load({move, &place}, bundle, true, std::move(done), std::move(parameter));
}

Routine BossAbilityData::LoadNormalAnimAssetBundleCR(const Ptr<BossAbilityData>& move, HeldBundle::Done done, Any parameter)
{
    return LoadMove(move, move->m_normal, move->NormalAnimation, std::move(done), std::move(parameter));
}

Routine BossAbilityData::LoadFinishAnimAssetBundleCR(const Ptr<BossAbilityData>& move, HeldBundle::Done done, Any parameter)
{
    return LoadMove(move, move->m_finisher, move->FinisherAnimation, std::move(done), std::move(parameter));
}

void BossAbilityData::UnloadAbilityAssetBundle()
{
    m_normal.Unload();
    m_finisher.Unload();
}

void BossAbilityDataManager::UnloadAllAbilities()
{
    if (!ZQXResourceManager::IsUsingAssetBundles()) return;
    for (const Ptr<BossAbilityData>& row : GetDatabase()) row->UnloadAbilityAssetBundle();
}
