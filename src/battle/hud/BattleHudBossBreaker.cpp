#include "battle/hud/BattleHudControllerUI_R50.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "battle/BattleReports.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/hud/BattleBoostMessageController_R50.h"
#include "battle/hud/BattleBoostTileScript.h"
#include "battle/hud/BattleHudControllerVFX_R50.h"
#include "battle/hud/BossBreakerBursts.h"
#include "battle/hud/BossBreakerStateManager.h"
#include "battle/hud/HudParts.h"
#include "battle/hud/ScoutBoss_Teammate_UIManager.h"
#include "battle/hud/TeammateDealDamageToBossScript_R53.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/BattleUIManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "core/EngineExtensions.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Animator.h"
#include "engine/core/Json.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossBreakerItem.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "net/Player.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Fraction.h"

using Hud = BattleHudControllerUI_R50;
using BoostIcon = BattleBoostMessageController_R50::BoostIcon;

static const StepPresenters s_steps({
    {Steps::UpdateTeammateBBState, [](Hud& hud, const std::string& data) { hud.bossBreakerStateManager->UpdateBossBreakerCharge(data); }},
    {Steps::OnReceivedBBRequest, &Hud::OnReceivedBBRequest},
    {Steps::OnUseBossBreaker, &Hud::OnUseBossBreaker},
    {Steps::OnApplyBossBreakerEffect, &Hud::OnApplyBossBreakerEffect},
    {Steps::ShowBBSpeedUpVFX, &Hud::ShowBBSpeedUpVFX},
    {Steps::ShowBBExtraTimeVFX, &Hud::ShowBBExtraTimeVFX},
    {Steps::ShowBBUnFreezeMoveVFX, &Hud::ShowBBUnFreezeVFX},
    {Steps::ShowBBDispelBuffVFX,
        [](Hud& hud, const std::string& data, Completion<> done) { hud.ShowBBDispelBuffVFX(data, std::move(done)); }},
    {Steps::ShowBBDispelShieldVFX, &Hud::ShowBBDispelShieldVFX},
    {Steps::Sub_BBRemoveStatsBuff, &Hud::BossBreakerRemoveStatsBuff},
    {Steps::ShowBBRageVFX, &Hud::ShowBBRageVFX},
    {Steps::UpdateBossBreakerBuffDuration, &Hud::UpdateBossBreakerBuffDuration},
    {Steps::Sub_UpdateBossBreakerBuffDuration, &Hud::UpdateBossBreakerBuffDuration},
});

DESCRIBE(BossBreakerActiveVFXController) { FIELDS(bbNameText, bbIcon) }
DESCRIBE(BossBreakerActiveDamageVFXController) { FIELDS(icon) }

static constexpr double kBeforeStrike = 0.5, kBeforeRageNumbers = 0.5, kBetweenRageNumbers = 0.2; // seconds
static constexpr char kRequested[] = "AN_BossBreakerPlayer_Requested";

static Ref<ScoutBoss_TeammateTemplate_Script> FindTeammate(const Hud& hud, const std::string& playerId)
{
    return hud.teammateListUIManager ? hud.teammateListUIManager->Find(playerId) : nullptr;
}

// ---- The player's button

void Hud::InitBossBreakerUI()
{
    const Ref<SpindleSessionManager> session = SpindleSessionManager::Instance();
    const Ptr<FBRoomSlotData_R53> slot = session && session->ThePlayer ? RoomSlotOf(session->ThePlayer->playerId) : nullptr;
    if (!slot) return;
    const Ptr<BossBreakerData> breaker = BossBreakerDataManager::Instance().GetData(slot->bossbreakerID);
    if (!breaker) Switch(playerBossbreakerSection, false);
    else if (playerBossbreakerImage) ZQXResourceManager::LoadOnDemandLooseTextureToImage(breaker->icon(), playerBossbreakerImage);
}

void Hud::InitBossBreakerStateUI(const std::string& playerId)
{
    if (bossBreakerStateManager->IsInit) return;
    bossBreakerStateManager->InitBossBreakerStateUI(playerId);
    if (!IsLocalPlayer(playerId) || currentBossBreakerStateUI) return;
    currentBossBreakerStateUI = bossBreakerStateManager->GetBossBreakerStateUI(playerId);
    if (currentBossBreakerStateUI)
        currentBossBreakerStateUI->onProgressChanged += Bind(this, &Hud::CurrentBossBreakerStateUI_onProgressChanged);
}

void Hud::CurrentBossBreakerStateUI_onProgressChanged(float progress)
{
    if (playerBossbreakerTimerProgressImage) playerBossbreakerTimerProgressImage->SetFillAmount(progress);
    if (progress >= 1) return ShowPlayerBossbreakerFullVFX();
    ShowNormalPlayerBossbreakerButton();
    Write(playerBossbreakerTimerText, Fraction(currentBossBreakerStateUI->GetCountdownTimeCharged(), "00.0") + "s");
}

void Hud::ShowNormalPlayerBossbreakerButton()
{
    for (const Ref<SceneObject>& part :
        {playerBossbreakerFullVFX, playerBossbreakerRequestedVFX, requestedTextMaskSection, bossBreakerRequestArrow})
        Switch(part, false);
    Switch(playerBossbreakerTimerText, true);
    Switch(playerBossbreakerGrayImage, true);
    if (playerBossbreakerAnimator) playerBossbreakerAnimator->SetComponentEnabled(false);
}

void Hud::ShowPlayerBossbreakerFullVFX()
{
    Switch(playerBossbreakerGrayImage, false);
    Write(playerBossbreakerTimerText, ZQXLocalization::Get("!!R53_ROOM_FULL"));
    Switch(playerBossbreakerFullVFX, true);
}

void Hud::ShowPlayerBossbreakerRequestedVFX()
{
    Switch(playerBossbreakerGrayImage, false);
    Switch(playerBossbreakerTimerText, false);
    Switch(playerBossbreakerFullVFX, false);
    for (const Ref<SceneObject>& part : {playerBossbreakerRequestedVFX, requestedTextMaskSection, bossBreakerRequestArrow})
        Switch(part, true);
    if (playerBossbreakerAnimator) {
        playerBossbreakerAnimator->SetComponentEnabled(true);
        playerBossbreakerAnimator->SetTrigger(kRequested);
        playerBossbreakerAnimator->Play(kRequested);
    }
    PlaySound(SFXBossbreakerRequest);
}

void Hud::OnClickPlayerBossbreakerButton()
{
    const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
    const Ptr<PlayerState> player = LKGame_R50::InRing(PlayerType::User);
    if (!currentBossBreakerStateUI || !currentBossBreakerStateUI->isReady || !HasActionTime()) return;
    if (!player || player->HP() < 1 || (puzzle && puzzle->IsSwapingGems())) return;
    SendEventMessage(UserActions::UseBossBreaker, "");
    ShowNormalPlayerBossbreakerButton();
}

void Hud::PopulateUIPlayerBossbreaker(const ValueMap&)
{
    Switch(lootGemCounterSection, false);
    Switch(factionWarPointSection, false);
    Switch(playerBossbreakerSection, true);
}

// ---- Somebody asks for one, or uses it

void Hud::OnReceivedBBRequest(const std::string&, Completion<> done)
{
    ShowPlayerBossbreakerRequestedVFX();
    done();
}

// A picture that does not come is asked for once more.
static void LoadIcon(const std::string& path, const Ref<Image>& image)
{
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image, Bind(image.get(), [path](Image& self, const Ptr<Texture>& texture) {
        if (!texture) ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, &self);
    }));
}

static void ShowOwnUse(Hud& hud, const BossBreakerData& breaker)
{
    if (!hud.bossBreakerActiveVFX || !hud.root) return;
    const Ref<SceneObject> burst = EngineExtensions::InstantiateAsChild(*hud.root, hud.bossBreakerActiveVFX);
    const Ref<BossBreakerActiveVFXController> parts = burst->GetComponent<BossBreakerActiveVFXController>();
    if (!parts) return;
    if (parts->bbIcon) LoadIcon(breaker.icon(), parts->bbIcon);
    Write(parts->bbNameText, ZQXLocalization::Get(breaker.name()));
    PlaySound(hud.SFXBossbreakerIsUsed);
    hud.ShowNormalPlayerBossbreakerButton();
}

static void ShowTeammatesUse(Hud& hud, const std::string& playerId)
{
    const Ref<ScoutBoss_TeammateTemplate_Script> cell = FindTeammate(hud, playerId);
    if (!cell || !hud.bossBreakerTeammateActiveVFX) return;
    if (cell->bossbreakerActiveRoot) {
        EngineExtensions::InstantiateAsChild(cell->bossbreakerActiveRoot, hud.bossBreakerTeammateActiveVFX);
        PlaySound(hud.SFX_TeammateUsingBossbreaker);
    }
    cell->ShowBBVFXGlowPortrait(0.2f);
}

void Hud::OnUseBossBreaker(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    const Ptr<BossBreakerData> breaker = BossBreakerDataManager::Instance().GetData(fields.Text(0));
    if (breaker && IsLocalPlayer(fields.Text(1))) {
        LKAnalyticsManager::OnPlayerUseBossBreaker();
        ShowOwnUse(*this, *breaker);
    } else if (breaker && !fields.Text(1).empty()) {
        ShowTeammatesUse(*this, fields.Text(1));
        StartRoutine(ShowBBDamageVFX(breaker));
    }
    done();
}

Routine Hud::ShowBBDamageVFX(Ptr<BossBreakerData> breaker)
{
    co_await Seconds(kBeforeStrike);
    if (!bossBreakerDamageVFX || !opponentInfoSection) co_return;
    const Ref<SceneObject> strike = EngineExtensions::InstantiateAsChild(opponentInfoSection, bossBreakerDamageVFX);
    const Ref<BossBreakerActiveDamageVFXController> parts = strike->GetComponent<BossBreakerActiveDamageVFXController>();
    if (!parts || !breaker) co_return;
    strike->GetTransform().SetLocalEulerAngles({0, 180, 0});
    if (parts->icon) ZQXResourceManager::LoadOnDemandLooseTextureToImage(breaker->icon(), parts->icon);
}

// ---- Lights that fly from who has used it to what it does

// The player's own breaker flares up first.
static double Delay(const std::string& caster) { return IsLocalPlayer(caster) ? Hud::BB_DELAY_VFX / 1000.0 : 0; }

static Vector3 PlaceOf(const Ref<Transform>& place) { return place ? place->GetPosition() : Vector3(); }

// From the player's own breaker out of the middle, from a teammate's out of his face.
static Vector3 StartOf(const Hud& hud, const std::string& caster)
{
    const Ref<ScoutBoss_TeammateTemplate_Script> cell = IsLocalPlayer(caster) ? nullptr : FindTeammate(hud, caster);
    return cell ? cell->GetTransform().GetPosition() : PlaceOf(hud.bossBreakerCenterVFXRoot);
}

static Routine ShowBBVFX(double delay, VFXFlyData flight)
{
    if (delay > 0) co_await Seconds(delay);
    if (const Ref<BattleHudControllerVFX_R50> lights = BattleHudControllerVFX_R50::Instance()) lights->ShowVFX(flight);
}

static void FlyTo(Hud& hud, const std::string& caster, const Ref<Transform>& target, BB_VFX_FLY fly, BB_VFX_END end)
{
    hud.StartRoutine(ShowBBVFX(Delay(caster), {StartOf(hud, caster), PlaceOf(target), fly, end}));
}

// The icons of boosts lie on a canvas of their own: the light goes to the same place of the display's canvas.
static Vector3 PlaceOfIcon(const Hud& hud, const BattleBoostTileScript& tile)
{
    const Ref<Transform> icon = tile.IconTransform();
    Vector3 place = icon ? icon->GetPosition() : tile.GetTransform().GetPosition();
    const Ref<Canvas> canvas = tile.GetComponentAbove<Canvas>();
    if (!canvas || !hud.GetObject().HasRectTransform() || !canvas->GetObject().HasRectTransform()) return place;
    const RectTransform &from = canvas->GetObject().GetRectTransform(), &to = hud.GetObject().GetRectTransform();
    const auto sizeOf = [](const RectTransform& one) {
        return Vector2(one.GetSize().x * one.GetWorldScale().x, one.GetSize().y * one.GetWorldScale().y);
    };
    const Vector2 size = sizeOf(from), own = sizeOf(to);
    if (size.x <= 0 || size.y <= 0) return place;
    const Vector3 away = place - from.GetPosition();
    return {to.GetPosition().x + away.x / size.x * own.x, to.GetPosition().y + away.y / size.y * own.y, 0};
}

static Routine ShowBBBuffIconVFX(
    Ref<Hud> display, double delay, Vector3 start, Ref<BattleBoostTileScript> tile, BB_VFX_FLY fly, BB_VFX_END end)
{
    if (delay > 0) co_await Seconds(delay);
    else co_await NextFrame(); // a new icon is laid out first
    const Ref<BattleHudControllerVFX_R50> lights = BattleHudControllerVFX_R50::Instance();
    if (tile && display && lights) lights->ShowVFX({start, PlaceOfIcon(*display, *tile), fly, end});
}

// What the breaker does to the player or the boss stays as an icon.
static void ShowEffectIcon(Hud& hud, const StepFields& fields, BB_VFX_FLY kind)
{
    const Ref<BattleBoostMessageController_R50> boosts = BattleBoostMessageController_R50::Instance();
    const Ptr<BossBreakerData> breaker = BossBreakerDataManager::Instance().GetData(fields.Text(0));
    if (!boosts || !breaker) return;
    const std::string& caster = fields.Text(1);
    const int turns = fields.Int(5);
    const bool isDebuff = kind == BB_VFX_FLY::DEBUFF;
    const Ptr<FBRoomSlotData_R53> slot = RoomSlotOf(caster);
    const Ptr<BossBreakerTriggerScriptData> script =
        slot ? BossBreakerStateUI::GetPrimaryTriggerScriptData(breaker, slot->bossbreakerLevel) : nullptr;
    const BoostIcon icon{.id = std::to_string(fields.Int(4)),
        .side = ToPlayerType(fields.Int(2)),
        .turnLeft = turns,
        .iconName = breaker->icon(),
        .desc = script ? script->BMKey : "",
        .descValue = script ? script->BMValue : "",
        .forceInstantiate = true,
        .retryODLCountR53 = 1,
        .isBuff = !isDebuff,
        .isBossBuff = true};
    boosts->ShowBoostIcon_R41(icon);
    const Ref<BattleBoostTileScript> tile = turns > 0 ? boosts->GetBoostTile_R41(icon) : nullptr;
    if (!tile) return;
    hud.StartRoutine(ShowBBBuffIconVFX(&hud, Delay(caster), StartOf(hud, caster), tile, isDebuff ? BB_VFX_FLY::DEBUFF : BB_VFX_FLY::BUFF,
        isDebuff ? BB_VFX_END::DEBUFF_ICON : BB_VFX_END::BUFF_ICON));
}

// "breaker,caster,side,target,effect,turns,kind"; the kinds are those of the lights, any other is a buff
void Hud::OnApplyBossBreakerEffect(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    if (fields.Count() < 7) return done();
    const std::string &caster = fields.Text(1), &target = fields.Text(3);
    const BB_VFX_FLY kind = fields.Int(6) == 1 ? BB_VFX_FLY::DEBUFF : fields.Int(6) == 2 ? BB_VFX_FLY::HEAL : BB_VFX_FLY::BUFF;
    const BB_VFX_END end = kind == BB_VFX_FLY::DEBUFF ? BB_VFX_END::DEBUFF : kind == BB_VFX_FLY::HEAL ? BB_VFX_END::HEAL : BB_VFX_END::BUFF;
    if (IsLocalPlayer(target) || fields.Int(2) == 1) {
        if (IsLocalPlayer(caster) && kind == BB_VFX_FLY::HEAL) FlyTo(*this, caster, bossBreakerPlayerPotraitTargetVFX, kind, end);
        ShowEffectIcon(*this, fields, kind);
    } else if (const Ref<ScoutBoss_TeammateTemplate_Script> cell = FindTeammate(*this, target)) {
        FlyTo(*this, caster, &cell->GetTransform(), kind, end);
    }
    shoulRecheckTotalBossDamage = true;
    done();
}

void Hud::ShowBBSpeedUpVFX(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    if (IsLocalPlayer(fields.Text(1))) FlyTo(*this, fields.Text(0), bossBreakerChargeTargetVFX, BB_VFX_FLY::BUFF, BB_VFX_END::BUFF);
    done();
}

void Hud::ShowBBExtraTimeVFX(const std::string& data, Completion<> done)
{
    FlyTo(*this, data, bossBreakerTimerBarTargetVFX, BB_VFX_FLY::BUFF, BB_VFX_END::BUFF);
    done();
}

void Hud::ShowBBUnFreezeVFX(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    if (IsLocalPlayer(fields.Text(1))) FlyTo(*this, fields.Text(0), bossBreakerAbilityTrayTargetVFX, BB_VFX_FLY::BUFF, BB_VFX_END::BUFF);
    done();
}

void Hud::ShowBBDispelShieldVFX(const std::string& data, Completion<> done)
{
    FlyTo(*this, data, bossBreakerShieldTargetVFX, BB_VFX_FLY::DEBUFF, BB_VFX_END::DEBUFF);
    done();
}

// "caster,target,side,effect"
int Hud::ShowBBDispelBuffVFX(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    const Ref<BattleBoostMessageController_R50> boosts = BattleBoostMessageController_R50::Instance();
    const bool isShown = fields.Count() >= 4 && (IsLocalPlayer(fields.Text(1)) || fields.Int(2) == 1);
    const Ref<BattleBoostTileScript> tile =
        isShown && boosts ? boosts->GetBoostTile_R41({.id = fields.Text(3), .side = ToPlayerType(fields.Int(2))}) : nullptr;
    const std::string& caster = fields.Text(0);
    if (tile) StartRoutine(ShowBBBuffIconVFX(this, Delay(caster), StartOf(*this, caster), tile, BB_VFX_FLY::DEBUFF, BB_VFX_END::DEBUFF));
    done();
    return !tile ? 0 : IsLocalPlayer(caster) ? 1 : 2;
}

static Routine SetBossBuffLater(Ref<Hud> hud, double delay, std::string buff)
{
    if (delay > 0) co_await Seconds(delay);
    if (const Ref<LKGame_R50>& battle = LKGame_R50::Instance()) battle->SetBossBuffStats(buff, nullptr);
    if (hud) hud->DisplayTotalBossDamage(-1);
}

// A buff of the boss goes once the light has landed on it. "[dispel, what is left]"
void Hud::BossBreakerRemoveStatsBuff(const std::string& data)
{
    const Value texts = Json::Parse(data);
    if (!texts.IsList() || texts.List().Count() < 2) return;
    const int shown = ShowBBDispelBuffVFX(texts.List()[0].Text(), nullptr);
    StartRoutine(SetBossBuffLater(this, shown == 1 ? 2 : shown == 2 ? 1 : 0, texts.List()[1].Text()));
}

// Every teammate strikes the boss.
static Routine ShowRage(Ref<Hud> hud, List<std::pair<Ptr<BossModePlayerInfo>, int>> damages)
{
    co_await Seconds(kBeforeRageNumbers);
    int shown = 0;
    for (const auto& [player, damage] : damages) {
        std::string portrait;
        const Ref<TeammateDealDamageToBossScript_R53> card = hud && damage != 0 ? hud->SpawnTeammateDamage(*player, portrait) : nullptr;
        if (!card) continue;
        Transform& place = card->GetTransform();
        place.SetLocalPosition(place.GetLocalPosition() + Vector3(15, -50, 0) * float(shown++));
        card->InitHPDamageVFX(portrait, damage);
        co_await Seconds(kBetweenRageNumbers);
    }
}

void Hud::ShowBBRageVFX(const std::string& data)
{
    const Value damages = Json::Parse(data);
    const Ref<BattleUIManager_R50> session = BattleUIManager_R50::Instance();
    if (!damages.IsMap() || !session) return;
    const Ref<Transform> anchor = At(WrestlerDamageIndicatorParents, 1);
    const Vector3 boss = anchor                ? anchor->GetPosition()
                         : opponentInfoSection ? opponentInfoSection->GetTransform().GetPosition()
                                               : Vector3();
    List<std::pair<Ptr<BossModePlayerInfo>, int>> strikes;
    for (const auto& [id, damage] : damages.Map()) {
        if (IsLocalPlayer(id)) continue;
        StartRoutine(ShowBBVFX(0, {PlaceOf(bossBreakerCenterVFXRoot), boss, BB_VFX_FLY::DEBUFF, BB_VFX_END::DEBUFF, 0.5f, 0.6f, -1}));
        const auto isIt = [&id = id](const Ptr<BossModePlayerInfo>& one) { return one && one->PlayerID == id; };
        if (const Ptr<BossModePlayerInfo> player = session->listPlayersInfo.Find(isIt)) strikes.Add({player, damage.To<int>()});
    }
    StartRoutine(ShowRage(this, strikes));
}

// "?,effect,side,turns"
void Hud::UpdateBossBreakerBuffDuration(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    if (fields.Count() < 4) return done();
    const std::string id = std::to_string(fields.Int(1));
    const int side = fields.Int(2), turns = fields.Int(3);
    const Ref<BattleBoostMessageController_R50> boosts = BattleBoostMessageController_R50::Instance();
    if (const Ref<BattleBoostTileScript> tile = boosts ? boosts->GetBoostTile_R41({.id = id, .side = ToPlayerType(side)}) : nullptr)
        tile->UpdateTurnLeft_R41(turns, true, id, true);
    if (side == 1 && turns == 0) shoulRecheckTotalBossDamage = true;
    done();
}
