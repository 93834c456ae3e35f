#include "battle/session/BattleModeUtil_R58.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/profile/SpindleSettingManager.h"
#include "battle/rules/AILevelData.h"
#include "battle/rules/BoostData.h"
#include "battle/rules/BoostItem.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "engine/system/Device.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "items/flags/FlagManager.h"

// ---- Which battle it is

static BattleModeSpecific ModeOfCareer(const ChapterData& chapter)
{
    using enum BattleModeSpecific;
    if (chapter.VipReq() < 1) return chapter.QuestLine() == QuestLineEnum::Main ? CareerTheRoad : CareerDaily;
    return chapter.QuestLine() == QuestLineEnum::FightCard ? CareerVipGauntletBlitz : CareerVipWeekly;
}

BattleModeSpecific BattleModeUtil_R58::GetBattleModeSpecific()
{
    using enum BattleModeSpecific;
    const GameStateData& state = PlayerInfoScript::State();
    const Ptr<ChapterData> chapter = state.CurrentActiveQuest ? state.CurrentActiveQuest->Chapter() : nullptr;
    const HomeHubType hub = chapter ? chapter->HomeHubType() : HomeHubType::None;
    if (state.IsPVP) return Versus;
    if (state.IsFactionFeud) return FactionFeud;
    if (state.IsFightCard) return hub == HomeHubType::Career ? CareerVipGauntletBlitz : GauntletBlitz;
    if (state.IsFactionBoss || !chapter) return None;
    if (chapter->IsTicketedEventR46()) return Stipulation;
    if (hub == HomeHubType::Career) return ModeOfCareer(*chapter);
    return hub == HomeHubType::Events ? LimitedTimeTour : None;
}

static BattleModeSpecific Resolve(BattleModeSpecific mode)
{
    return mode == BattleModeSpecific::None ? BattleModeUtil_R58::GetBattleModeSpecific() : mode;
}

static Ptr<BattleModeConfigData> ConfigOf(BattleModeSpecific mode)
{
    return mode == BattleModeSpecific::None ? nullptr : BattleModeConfigDataManager_R58::Instance().GetData(NameOf(mode));
}

std::optional<FlagEffectType> BattleModeUtil_R58::GetFlagEffectBattleMode()
{
    const FlagEffectType mode = PlayerInfoScript::State().GetFlagMode();
    return mode == FlagEffectType::FACTION_BOSS ? std::nullopt : std::optional(mode);
}

bool BattleModeUtil_R58::IsMatchFlagEffectBattleMode(BattleModeSpecific mode, std::optional<FlagEffectType> effect)
{
    using enum BattleModeSpecific;
    switch (mode) {
    case None: return false;
    case Versus: return effect == FlagEffectType::VERSUS;
    case FactionFeud: return effect == FlagEffectType::FACTION_FEUD;
    case CareerVipGauntletBlitz:
    case GauntletBlitz: return effect == FlagEffectType::GAUNTLET_BLITZ;
    default: return effect == FlagEffectType::PVE;
    }
}

// ---- Speed

// In a feud the flags count that the player had when the teams were set.
static List<Ptr<BoostData>> SpeedBoosts(BattleModeSpecific mode, FlagEffectType effect)
{
    if (mode != BattleModeSpecific::FactionFeud) {
        const Ptr<FlagManager>& flags = PlayerInfoScript::Resources().playerFlagManager;
        return flags ? flags->GetUserFlagBoostsForSpeedUp(effect) : List<Ptr<BoostData>>();
    }
    List<Ptr<BoostData>> boosts;
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    const Ptr<FactionFeudMember> member =
        feuds && feuds->curAllianceMatchup ? feuds->curAllianceMatchup->GetMemberByID(PlayerInfoScript::Player().ID) : nullptr;
    if (member && member->flagManager)
        for (const Ptr<BoostItem>& boost : member->flagManager->GetUserFlagBoosts(effect))
            if (boost->bData && boost->bData->Buff == GameConstants::BattleSpeedUpBoostStr) boosts.Add(boost->bData);
    return boosts;
}

float BattleModeUtil_R58::GetMaximumSpeedUpFromFlagBoost(float minimum, BattleModeSpecific mode)
{
    mode = Resolve(mode);
    const std::optional<FlagEffectType> effect = GetFlagEffectBattleMode();
    if (!IsMatchFlagEffectBattleMode(mode, effect)) return minimum;
    float fastest = minimum;
    for (const Ptr<BoostData>& boost : SpeedBoosts(mode, *effect)) {
        float percent = 0;
        if (TryParseNumber(boost->BoostResultValue1, percent)) fastest = std::max(fastest, percent / 100);
    }
    return fastest;
}

static bool IsOpen(FeatureGating feature) { return PlayerInfoScript::League().IsFeatureUnlocked(feature); }

SpeedUpValueRange BattleModeUtil_R58::GetSpeedUpValueRange(BattleModeSpecific mode)
{
    mode = Resolve(mode);
    const Ptr<BattleModeConfigData> config = ConfigOf(mode);
    if (!config || !IsOpen(FeatureGating::SpeedUp)) return {};
    const float allowed = std::min(config->speedUpLimit, GetMaximumSpeedUpFromFlagBoost(1, mode));
    return {1, std::max(allowed, MiscParams::Instance().SpeedUpUnlockValue)};
}

Ptr<PlayerSpeedUpInfo> BattleModeUtil_R58::GetPlayerSpeedUpInfo(BattleModeSpecific mode)
{
    const auto info = New<PlayerSpeedUpInfo>();
    info->configData = ConfigOf(Resolve(mode));
    if (!info->configData || !IsOpen(FeatureGating::SpeedUp)) return info;
    const SpeedUpValueRange range = info->speedUpValueRange = GetSpeedUpValueRange(mode);
    info->isUnlocked = info->configData->isSpeedUpEnable();
    info->speedUpCurrentValue = std::max(range.minimum, std::min(range.maximum, SpindleSettingManager::Saved().SpeedUp));
    return info;
}

// ---- Auto-play

Ptr<PlayerAutoPlayInfo> BattleModeUtil_R58::GetPlayerAutoPlayInfo(BattleModeSpecific mode)
{
    const auto info = New<PlayerAutoPlayInfo>();
    info->configData = ConfigOf(Resolve(mode));
    info->isUnlocked = info->configData && info->configData->isAutoPlayEnable() && IsOpen(FeatureGating::AutoPlay);
    info->isEnabled = SpindleSettingManager::Saved().AutoPlay;
    return info;
}

int BattleModeUtil_R58::GetAutoPlayAiLevel(BattleModeSpecific mode)
{
    const Ptr<BattleModeConfigData> config = ConfigOf(Resolve(mode));
    const int level = config ? config->autoPlayAiLevel : 0;
    return AILevelDataManager::Instance().GetData(std::to_string(level), /*allowNull=*/true) ? level : 0;
}

void BattleModeUtil_R58::VibrateDeviceForAutoplay()
{
    const Ptr<BattleModeConfigData> config = ConfigOf(GetBattleModeSpecific());
    const SpindleSettingManager::Settings& saved = SpindleSettingManager::Saved();
    if (saved.isActiveVibrate && saved.AutoPlay && config && config->isAutoPlayEnable()) Device::Vibrate();
}
