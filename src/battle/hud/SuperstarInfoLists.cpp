// BattleSuperstarInfoPopupController: boosts, trainers, flags, belt and runes.
#include "app/assets/ZQXResourceManager.h"
#include "app/profile/FeatureGating.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "battle/hud/BattleBoostMessageController_R50.h"
#include "battle/hud/BattleBoostTileScript.h"
#include "battle/hud/BattleSuperstarInfoBoostTileController.h"
#include "battle/hud/BattleSuperstarInfoPopupController.h"
#include "battle/hud/Boost.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BossAttributeData.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/BuffEffectCapData.h"
#include "battle/rules/LinkBonusController.h"
#include "battle/rules/panels/BossAttributeScalingController_R46.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "campaign/QuestData.h"
#include "core/ZQXLocalization.h"
#include "engine/assets/Resources.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltSlot_R39.h"
#include "items/belts/plates/NonBuffRuneEffectTile_R39.h"
#include "items/belts/plates/RuneSetData.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "items/flags/FlagManager.h"
#include "pvp/LKOpponentData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

static GameStateData& State() { return PlayerInfoScript::State(); }

// ---- Boosts

void BattleSuperstarInfoPopupController::CollectBuffs()
{
    if (!UIManager::Instance()) return UpdateActiveBoosts();
    if (!BoostController::Instance()) return;
    for (const Ptr<BuffData>& buff : BoostController::Instance()->BuffsFor(ToPlayerType(isOpp), Wrestler.get()))
        if (!IsUsedInInvasion || buff->Source != BuffSource::Boost) AddBuff(buff);
}

// Without a screen stack no buffs are known: what the superstar itself and its boosts bring.
void BattleSuperstarInfoPopupController::UpdateActiveBoosts()
{
    if (Wrestler->HasRPSAdvantage && Wrestler->RPSBoostBonus) ActiveBoosts.Add(Wrestler->RPSBoostBonus);
    if (const Ref<LinkBonusController>& links = LinkBonusController::Instance())
        if (const Ptr<Boost> link = links->GetLinkBoostWithWrestler(*Wrestler, isOpp)) ActiveBoosts.Add(link);
    if (State().IsPVP || State().IsInvasion) ActiveBoosts.AddAll(GetBoostsForWrestler());
}

List<Ptr<Boost>> BattleSuperstarInfoPopupController::GetBoostsForWrestler() const
{
    List<Ptr<Boost>> boosts;
    if (!BoostController::Instance()) return boosts;
    for (const Ptr<BoostItem>& item :
        BoostController::Instance()->GetWrestlerBoosts(*Wrestler, State().IsFightCard, isOpp, nullptr, FlagEffectType::PVE)) {
        const Ptr<Sprite> icon = ZQXResourceManager::LoadResource<Sprite>(item->logo);
        const std::string text = ZQXLocalization::Get(item->Description);
        boosts.Add(
            icon ? New<Boost>(icon, text, 0, WrestlerTier::Gold, false) : New<Boost>(item->logo, text, 0, WrestlerTier::Gold, false));
    }
    return boosts;
}

// The cap that the superstar's buffs of this kind have reached; empty below it.
static std::string CapOf(const WrestlerItem& wrestler, const BuffData& buff)
{
    const std::string target = BuffEffectCapDataManager::GetTarget(buff);
    return wrestler.effectCapDesDic.Get(buff.Type == BuffType::Debuff
                                            ? BuffEffectCapDataManager::GetDebuffId(buff.Effect, target, buff.ParamType)
                                            : BuffEffectCapDataManager::GetBuffId(buff.Effect, target));
}

static Ptr<Boost> MakeBoost(const BuffData& buff, const std::string& text, bool isDisabled, const Ptr<MomentPosterItem>& poster)
{
    const Ptr<Boost> boost = New<Boost>(buff.IconName, text, buff.TrainerRarity, buff.TrainerTier, isDisabled, poster);
    boost->Icon = buff.spIcon || buff.IconName.empty() ? buff.spIcon : Resources::Load<Sprite>(buff.IconName);
    return boost;
}

// What a boss breaker does stands on its icon over the ring.
static Ptr<Boost> MakeBoostOfBreaker(const BuffData& buff, PlayerType side)
{
    const Ref<BattleBoostMessageController_R50> icons = BattleBoostMessageController_R50::Instance();
    const Ref<BattleBoostTileScript> tile = icons ? icons->GetBoostTile_R41({.id = buff.BuffID, .side = side}) : nullptr;
    const Ptr<Boost> boost = MakeBoost(buff, tile ? tile->TextOf(buff.BuffID) : "", false, nullptr);
    if (tile && tile->Icon) boost->Icon = tile->Icon->GetSprite();
    return boost;
}

void BattleSuperstarInfoPopupController::AddBuff(const Ptr<BuffData>& buff)
{
    const bool isTrainer = buff->Source == BuffSource::Trainer;
    const bool runsOut = buff->Effect == BuffEffectType::ReduceModifiedGemStrength;
    const std::string text = runsOut
                                 ? buff->UpdateDescForModGemReudceStrengthBuff(buff->originalTrainerBuffDesc, buff->durationLeftInBattle)
                             : isOpp && isTrainer ? buff->DescAI
                                                  : buff->Desc;
    const bool isDisabled = runsOut && buff->durationLeftInBattle < 1;
    const Ptr<Boost> boost =
        buff->Source == BuffSource::BossBreaker
            ? MakeBoostOfBreaker(*buff, isOpp ? PlayerType::Opponent : PlayerType::User)
            : MakeBoost(*buff, text, isDisabled, buff->Source == BuffSource::MomentPoster ? buff->momentPosterItem : nullptr);
    if (isTrainer) ActiveBoostsTrainer.Add(MakeBoost(*buff, text, isDisabled, nullptr));
    const std::string cap = CapOf(*Wrestler, *buff);
    boost->SetCap(!cap.empty(), cap);
    ActiveBoosts.Add(boost);
    listEfMove.Add(buff);
    m_figures->Add(*buff);

    const bool isDebuff = buff->Type == BuffType::Debuff;
    switch (buff->Effect) {
    case BuffEffectType::GemDamage:
    case BuffEffectType::MoveEffectImprove: ++(isDebuff ? m_defences : m_attacks); break;
    case BuffEffectType::DodgeChance: ++m_defences; break;
    case BuffEffectType::CritChance:
    case BuffEffectType::CritDamage: ++m_attacks; break;
    default: break;
    }
}

void BattleSuperstarInfoPopupController::ShowCounts()
{
    const bool isBoss = isOpp && BattleConnectionManager_R50::IsBossBattleMode() && ActiveBoosts.empty();
    const int all = isBoss ? 0 : ActiveBoosts.Count() + m_attributes.Count();
    const std::pair<Ref<Text>, int> badges[] = {
        {TxtCountEffet, all}, {TxtCoutDFEffet, all ? m_defences : 0}, {TxtCoutDEffet, all ? m_attacks : 0}};
    for (const auto& [label, count] : badges) {
        if (!label) continue;
        Write(label, Grouped(count));
        label->GetObject().GetParent()->SetActive(count > 0);
    }
}

void BattleSuperstarInfoPopupController::UpdateBoostList()
{
    Empty(BoostScrollableList);
    for (const Ptr<Boost>& boost : ActiveBoosts)
        Instantiate(BoostTileObject, BoostScrollableList)->GetComponent<BattleSuperstarInfoBoostTileController>()->Populate(*boost);
    for (const Ptr<BossAttributeData>& attribute : m_attributes) PopulateAttribute(*attribute, BoostScrollableList);
    Switch(NoBoostsObject, ActiveBoosts.empty() && m_attributes.empty());
}

void BattleSuperstarInfoPopupController::PopulateAttribute(const BossAttributeData& attribute, const Ref<SceneObject>& list)
{
    if (!StatScalingTileObject) return;
    const Ref<SceneObject> tile = Instantiate(StatScalingTileObject, list);
    tile->SetActive(true);
    if (const auto row = tile->GetComponent<BossAttributeScalingController_R46>()) row->Populate(attribute);
}

// ---- Trainers. Each has one line, with all that it does.

void BattleSuperstarInfoPopupController::UpdateListTrainer()
{
    List<Ptr<Boost>> merged;
    for (const Ptr<Boost>& boost : ActiveBoostsTrainer) {
        const Ptr<Boost> same = merged.Find([&](const Ptr<Boost>& other) { return other->IconODLPath == boost->IconODLPath; });
        if (same) same->BoostBenefit += "\n" + boost->BoostBenefit;
        else merged.Add(boost);
    }
    ActiveBoostsTrainer = merged;
}

void BattleSuperstarInfoPopupController::UpdateTrainer()
{
    UpdateListTrainer();
    Switch(NoActiveTrainer, ActiveBoostsTrainer.empty());
    if (!boostTrainerList) return;
    Empty(boostTrainerList);
    for (int i = 0; i < ActiveBoostsTrainer.Count(); ++i)
        Instantiate(BoostTileObject, boostTrainerList)
            ->GetComponent<BattleSuperstarInfoBoostTileController>()
            ->PopulateTrainer(*ActiveBoostsTrainer[size_t(i)], i);
}

// ---- Flags

void BattleSuperstarInfoPopupController::TakeFlagsOf(const Ptr<FlagManager>& flags)
{
    if (!flags) return;
    const FlagEffectType mode = State().GetFlagMode();
    boost_list.AddAll(isOpp ? flags->GetAIFlagIcon(mode) : flags->GetUserFlagIcon(mode));
    boost_list_Dec.AddAll(isOpp ? flags->GetAIFlagBoosts(mode) : flags->GetUserFlagBoosts(mode));
}

// Whom the player has claimed in a feud; none for nobody.
static Ptr<FactionFeudMember> ClaimedFoe()
{
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    if (!State().IsFactionFeud || !feuds || !feuds->curOpponentMatchup) return nullptr;
    const FactionFeudMatchup& foes = *feuds->curOpponentMatchup;
    return foes.GetMemberByID(foes.GetMemberIDClaimedByMemberID(PlayerInfoScript::Player().ID));
}

void BattleSuperstarInfoPopupController::Updateflag()
{
    const GameStateData& state = State();
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    if (!isOpp) {
        if (!state.IsFactionFeud) TakeFlagsOf(PlayerInfoScript::Resources().playerFlagManager);
        const Ptr<FactionFeudMember> self = state.IsFactionFeud && feuds && feuds->curFactionFeud && feuds->curAllianceMatchup
                                                ? feuds->curAllianceMatchup->GetMemberByID(PlayerInfoScript::Player().ID)
                                                : nullptr;
        if (self) TakeFlagsOf(self->flagManager);
        return;
    }
    if (state.IsPVP && state.PVPOpponent) TakeFlagsOf(state.PVPOpponent->flagManager);
    if (state.IsInvasion && state.InvasionOpponent) TakeFlagsOf(state.InvasionOpponent->flagManager);
    if (state.IsFightCard && state.CurrentActiveQuest && !state.CurrentActiveQuest->Flags().empty())
        TakeFlagsOf(New<FlagManager>(state.CurrentActiveQuest->Flags()));
    if (const Ptr<FactionFeudMember> foe = ClaimedFoe()) TakeFlagsOf(foe->flagManager);
}

bool BattleSuperstarInfoPopupController::IsUnlocked(FeatureGating feature) const
{
    return Wrestler && Wrestler->IsPlayerOwned && PlayerInfoScript::League().IsFeatureUnlocked(feature);
}

void BattleSuperstarInfoPopupController::UpdatePerks()
{
    Switch(NoAcitvePerk, boost_list.empty() && (isOpp || IsActivePerksObj()));
    if (!isOpp) Switch(ObjFlagBG, IsActivePerksObj());
    if (!BoostPerksList || !flagTemplate) return;
    Empty(BoostPerksList);
    for (const Ptr<FlagData>& flag : boost_list) {
        const Ref<Image> picture = Instantiate(flagTemplate, BoostPerksList)->GetComponentBelow<Image>();
        if (picture) ZQXResourceManager::LoadOnDemandLooseTextureToImage(flag->icon, picture);
    }
}

// ---- Belt and runes

void BattleSuperstarInfoPopupController::AddRune(const Ptr<RuneItem_R39>& rune)
{
    if (!boostBuffRuneList || !BoostTileRuneObj) return;
    const Ref<RuneTileScript_R39> tile = Instantiate(BoostTileRuneObj, boostBuffRuneList)->GetComponent<RuneTileScript_R39>();
    if (!tile) return;
    tile->Populate(rune, Bind(this, [tile](BattleSuperstarInfoPopupController& self) { self.OnClickRuneToolTip(tile); }));
}

// A tile for each time that a set is whole.
void BattleSuperstarInfoPopupController::ShowRuneSets(const Ptr<BeltItem_R39>& belt)
{
    Empty(boostBeltRuneList);
    int room = belt && boostBeltRuneList && BoostTileBeltObj ? belt->Slots.Count() : 0;
    Switch(boostBeltRuneList, room > 0 && belt->RuneSets.Any([](const auto& set) { return set.first && set.second > 0; }));
    if (room == 0) return;
    for (const auto& [set, times] : belt->RuneSets)
        for (int i = 0; set && i < times && room > 0; ++i, --room)
            if (const auto tile = Instantiate(BoostTileBeltObj, boostBeltRuneList)->GetComponent<NonBuffRuneEffectTile_R39>())
                tile->Populate(set->RuneSetEffectData(), set->Name());
}

void BattleSuperstarInfoPopupController::UpdateBeltAndRune()
{
    Empty(boostBuffRuneList);
    Ptr<BeltItem_R39> belt;
    if (isOpp) {
        if (const Ptr<FactionFeudMember> foe = ClaimedFoe())
            if (const Ptr<BeltItem_R39> worn = foe->allBelts.Get(std::string(Wrestler->Form->ID))) runeList = foe->allRunes.Get(worn->ID);
        belt = Wrestler->beltItemOpponent ? Wrestler->beltItemOpponent->item : nullptr;
    } else {
        const Ptr<BeltRuneManager_R39> belts = PlayerInfoScript::Resources().GetBeltRuneManager();
        belt = belts ? belts->GetSsBelt(*Wrestler) : nullptr;
        Switch(ObjmedalsBG, IsActiveMedalObj());
    }
    ShowRuneSets(belt);
    for (const Ptr<RuneItem_R39>& rune : runeList) AddRune(rune);
    int runes = runeList.Count();
    if (belt)
        for (const Ptr<BeltSlot_R39>& slot : belt->Slots) {
            const Ptr<RuneItem_R39> rune = slot->CurrentRune();
            if (!rune) continue;
            AddRune(rune);
            ++runes;
        }
    Switch(NoActiveBeltRune, runes == 0 && (isOpp || IsActiveMedalObj()));
}
