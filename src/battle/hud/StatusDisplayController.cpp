/*
 * Shows short battle announcements on two panels, one for the user and one for the opponent. A
 * public call turns its data into a description and a duration, Show writes them and plays the
 * panel in, and Close waits, plays it out, frees the side and reports completion. Server steps
 * carry a completion and may spawn a sign beside a portrait; the calls from the battle's rules
 * have neither. ShowStatusStack walks through what is in force, setting a side's busy flag before
 * a panel and waiting for Close to clear it.
 */
#include "battle/hud/StatusDisplayController.h"

#include "battle/hud/HudParts.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/GemColors.h"
#include "battle/rules/GemNames.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/Percent.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(StatusDisplayController)
{
    TEMPLATE("Prefabs/UI_Battle_StatusDisplay");
    FIELDS(statusDescP1, statusDescP2, turnsLeftP1, turnsLeftP2, warningMessageText, fxParentP1, fxParentP2, fxTemplateDamageMod,
        fxTemplateBleed, fxTemplateStun, fxTemplateHeal, showStatusP1Tween, hideStatusP1Tween, showStatusP2Tween, hideStatusP2Tween,
        showWarningMessage)
    OPTIONAL_FIELDS(timeToShowStatus, timeBetweenStatuses)
}
DESCRIBE(BattleStatusDisplayLoader) { SCENE("BattleScene_R50"); }

// Matched letter for letter against an effect's Type. Another type gets no description and no
// sign, though its turns are still written.
static constexpr std::string_view kHeal = "ChangeMPByColorForHeal", kStun = "SkipNumberOfTurns";

Ref<StatusDisplayController> StatusDisplayController::Instance() { return BattleStatusDisplayLoader::Find(); }

void StatusDisplayController::OnCreated() { Empty(); }

// ---- What the panels say

static std::string Turns(int count)
{
    return std::to_string(count) + " " + ZQXLocalization::Get(count == 1 ? "!!BATTLE_STATUS_TURN" : "!!BATTLE_STATUS_TURNS");
}

// Takes the first unit whose type matches; a type not listed gives an empty text, so the panel
// shows its description without a duration. Thorns lists Turn and Hit: Hit with 3 left gives "3 "
// and the text of !!HIT, while Damage gives nothing.
static std::string Left(BuffDurationType type, int left, std::initializer_list<std::pair<BuffDurationType, const char*>> units)
{
    for (const auto& [one, key] : units)
        if (one == type) return std::to_string(left) + " " + ZQXLocalization::Get(key);
    return {};
}

// "Red!" in the gem's colour.
static std::string CallOut(GemType gem)
{
    const std::string_view key = ColorsOf(gem).nameKey;
    const std::string name = !key.empty()           ? ZQXLocalization::Get(std::string(key))
                             : gem == GemType::None ? ZQXLocalization::Get("!!GEM_ALL")
                                                    : GetGemName(gem);
    return "<color=" + GetColorHexString(gem) + ">" + name + "!</color>";
}

StatusDisplayController::Lines StatusDisplayController::DescribeBoost(const PlayerState::DamageBoostInfo& boost)
{
    // The wording carries the direction, so the sign is dropped from the number: -20 takes the
    // reduce key and prints 20, +20 takes the boost key and prints 20 too. Zero counts as a boost.
    const char* const key = boost.damageBoostPercent < 0 ? "!!BATTLE_STATUS_GEM_DAM_REDUCE" : "!!BATTLE_STATUS_GEM_DAM_BOOST";
    return {Format(ZQXLocalization::Get(key), std::to_string(std::abs(boost.damageBoostPercent)) + PercentSign(), CallOut(boost.color)),
        Turns(boost.turnsLeft)};
}

StatusDisplayController::Lines StatusDisplayController::DescribeEffect(const PlayerState::RecurringEffectInfo& effect)
{
    const char* const key = effect.Type == kHeal ? "!!BATTLE_STATUS_HEAL" : effect.Type == kStun ? "!!BATTLE_STATUS_SKIPTURN" : nullptr;
    return {key ? ZQXLocalization::Get(key) : std::string(), Turns(effect.turnsLeft)};
}

StatusDisplayController::StackType StatusDisplayController::CompareEffectDisplayType(const std::string& script)
{
    return script == kHeal ? StackType::buff : StackType::status;
}

void StatusDisplayController::Empty()
{
    for (const Ref<ZQXText>& line : {statusDescP1, statusDescP2, turnsLeftP1, turnsLeftP2}) Write(line, "");
}

// ---- A panel comes, stays and goes

void StatusDisplayController::Show(PlayerType side, const Lines& lines, Completion<> done)
{
    const bool isUser = side == PlayerType::User;
    Write(isUser ? statusDescP1 : statusDescP2, lines.description);
    Write(isUser ? turnsLeftP1 : turnsLeftP2, lines.duration);
    // Close starts when the panel has come in, so the reading time does not include the tween. The
    // branch without a tween calls shown directly; otherwise Close would not run and a busy side
    // would stay busy.
    const Callback<> shown = Bind(this, [side, done](StatusDisplayController& self) { self.StartRoutine(self.Close(side, done)); });
    if (const Ref<UITweenController>& tween = isUser ? showStatusP1Tween : showStatusP2Tween) tween->PlayWithCallback(shown);
    else shown();
}

Routine StatusDisplayController::Close(PlayerType side, Completion<> done)
{
    co_await Seconds(timeToShowStatus);
    const Callback<> hidden = Bind(this, [side, done](StatusDisplayController& self) {
        // Freed before done is called, so that whatever done sets off already finds the side idle.
        self.Busy(side) = false;
        done();
    });
    if (const Ref<UITweenController>& tween = side == PlayerType::User ? hideStatusP1Tween : hideStatusP2Tween)
        tween->PlayWithCallback(hidden);
    else hidden();
}

Ref<SceneObject> StatusDisplayController::SpawnEffectOn(PlayerType side, const Ref<SceneObject>& fx)
{
    const Ref<SceneObject>& parent = side == PlayerType::User ? fxParentP1 : fxParentP2;
    const Ref<SceneObject> sign = fx && parent ? Instantiate(fx, parent) : nullptr;
    Switch(sign, true); // the template is switched off
    return sign;
}

// ---- Steps of the server

// While the battle catches up, nobody waits for the user's panel.
static Completion<> AtOnceWhenSkipped(PlayerType side, Completion<> done)
{
    const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
    // Reports the step as finished before its panel appears, then hands back nullptr so that Close
    // does not report it a second time. The opponent's steps keep their completion even while
    // animations are skipped.
    if (side != PlayerType::User || !session || !session->shouldSkipAnim) return done;
    done();
    return nullptr;
}

void StatusDisplayController::ShowBleedStatusR50(
    const PlayerState::BleedInfo& bleed, PlayerType side, int stackCount, bool isImmune, Completion<> done)
{
    for (const Ref<UITweenController>& tween : {showStatusP1Tween, showStatusP2Tween})
        if (tween) tween->StopAndReset();
    // WaitForStatus polls these flags; if a stopped tween no longer leads to Close, a flag left
    // true would hold that routine for good.
    m_isBusy = m_isOpponentBusy = false; // what they have shown will not hide any more
    const Lines lines = isImmune ? Lines{ZQXLocalization::Get("!!R41_BLEED_IMMUNITY_TEXT_EFFECT"), ""}
                                 : Lines{ZQXLocalization::Get("!!BATTLE_STATUS_BLEEDING"), Turns(bleed.turnsLeft)};
    Show(side, lines, AtOnceWhenSkipped(side, std::move(done)));
    if (const Ref<SceneObject> fx = SpawnEffectOn(side, fxTemplateBleed))
        if (const auto& sign = fx->GetComponent<BleedStatusVFXController_r49>()) sign->ShowStackCount(stackCount);
}

void StatusDisplayController::ShowRecurringStatusR50(
    const PlayerState::RecurringEffectInfo& effect, PlayerType side, bool isImmune, Completion<> done)
{
    const Lines lines = isImmune ? Lines{ZQXLocalization::Get("!!R41_STUN_IMMUNITY_TEXT_EFFECT"), ""} : DescribeEffect(effect);
    Show(side, lines, AtOnceWhenSkipped(side, std::move(done)));
    SpawnEffectOn(side, effect.Type == kHeal ? fxTemplateHeal : effect.Type == kStun ? fxTemplateStun : Ref<SceneObject>());
}

void StatusDisplayController::ShowDamageBoostStatusR50(
    const PlayerState::DamageBoostInfo& boost, PlayerType side, int stackCount, Completion<> done)
{
    Show(side, DescribeBoost(boost), std::move(done));
    const Ref<SceneObject> fx = SpawnEffectOn(side, fxTemplateDamageMod);
    if (const Ref<DamageModStatusVFXController_r49> sign = fx ? fx->GetComponent<DamageModStatusVFXController_r49>() : nullptr) {
        // Placed first, then filled: ShowDamageStatus switches on vfxBuff or vfxDebuff, which by
        // then hangs at its side's root.
        sign->SetAnchorVFX(int(side));
        sign->ShowDamageStatus(DamageBoostStatusInfo(boost, stackCount));
    }
}

// ---- What the rules of the battle add

void StatusDisplayController::ShowDamageBoostStatus(const PlayerState::DamageBoostInfo& boost, PlayerType side)
{
    // Empty wipes both panels, so it is left out while the two sides are announced in parallel;
    // otherwise one side's new line would erase what the other is showing.
    if (!isShowingBothPlayerAndOpp) Empty();
    Show(side, DescribeBoost(boost));
}

void StatusDisplayController::ShowBleedStatus(const PlayerState::BleedInfo& bleed, PlayerType side)
{
    if (!isShowingBothPlayerAndOpp) Empty();
    const bool isImmune = BoostController::HasInstance() && BoostController::Instance()->ApplyBleedImmunity(side);
    Show(side, isImmune ? Lines{ZQXLocalization::Get("!!R41_BLEED_IMMUNITY_TEXT_EFFECT"), ""}
                        : Lines{ZQXLocalization::Get("!!BATTLE_STATUS_BLEEDING"), Turns(bleed.turnsLeft)});
}

void StatusDisplayController::ShowRecurringStatus(const PlayerState::RecurringEffectInfo& effect, PlayerType side)
{
    if (!isShowingBothPlayerAndOpp) Empty();
    // The type is tested first, so ApplyStunImmunity is not called for a heal or another effect.
    const bool isImmune = effect.Type == kStun && BoostController::HasInstance() && BoostController::Instance()->ApplyStunImmunity(side);
    Show(side, isImmune ? Lines{ZQXLocalization::Get("!!R41_STUN_IMMUNITY_TEXT_EFFECT"), ""} : DescribeEffect(effect));
}

void StatusDisplayController::ShowBerserkerStatus(int turns, PlayerType side, bool showDuration)
{
    Empty();
    Show(side, {ZQXLocalization::Get("!!BATTLE_STATUS_BERSERKER"),
                   showDuration ? std::to_string(turns) + " " + ZQXLocalization::Get("!!TURN") : std::string()});
}

void StatusDisplayController::ShowDamageCappingStatus(BuffDurationType type, int left, PlayerType side)
{
    using enum BuffDurationType;
    Empty();
    Show(side, {ZQXLocalization::Get("!!BATTLE_STATUS_DAMAGECAPPING"),
                   Left(type, left, {{Damage, "!!DAMAGE"}, {Turn, "!!TURN"}, {Hit, "!!HIT"}})});
}

void StatusDisplayController::ShowThornsStatus(BuffDurationType type, int left, PlayerType side)
{
    using enum BuffDurationType;
    Empty();
    Show(side, {ZQXLocalization::Get("!!BATTLE_STATUS_THORNS"), Left(type, left, {{Turn, "!!TURN"}, {Hit, "!!HIT"}})});
}

void StatusDisplayController::ShowSuppressionStatus(PlayerType side, const std::string& moveColor, int totalTurns)
{
    Empty();
    Show(side, {ToUpper(ZQXLocalization::Fill("!!PERK_SUPPRESSION_LABEL", moveColor)),
                   totalTurns == 0 ? std::string() : ToUpper(ZQXLocalization::Fill("!!PERK_SUPPRESSION_DURATION", totalTurns))});
}

void StatusDisplayController::ShowBattleWarning(const std::string& text)
{
    if (!text.empty()) Write(warningMessageText, text);
    PlayTween(showWarningMessage);
}

// ---- All that is in force

Routine StatusDisplayController::WaitForStatus(PlayerType side)
{
    // The caller must set Busy before showing; otherwise this passes at once and the next status
    // overwrites the current one. At the default times an entry takes 1.5 s of reading and 0.5 s
    // of pause, besides its tweens.
    co_await Until([this, side] { return !Busy(side); });
    co_await Seconds(timeBetweenStatuses);
}

// Takes its list by value, as the effect and bleed routines do: the copy lives in the coroutine,
// so changes to the player's list during the waits do not disturb the loop. Boosts of equal colour
// and percentage become one panel with the longest duration: Red 20 for 2 turns, Red 20 for 5 and
// Blue 20 for 1 give Red 20 for 5, then Blue 20 for 1.
Routine StatusDisplayController::ShowBoosts(List<PlayerState::DamageBoostInfo> boosts, PlayerType side)
{
    List<DamageBoostStatusInfo> groups;
    for (const PlayerState::DamageBoostInfo& boost : boosts) {
        const int known = groups.FindIndex([&](const DamageBoostStatusInfo& group) { return group.IsLike(boost); });
        if (known < 0) groups.Add(DamageBoostStatusInfo(boost));
        else groups[size_t(known)].turnsLeft = std::max(groups[size_t(known)].turnsLeft, boost.turnsLeft);
    }
    for (const DamageBoostStatusInfo& group : groups) {
        // Set before the panel is shown, since Close clears it; set afterwards, it could undo that
        // and the wait would not end.
        Busy(side) = true;
        ShowDamageBoostStatus(group, side);
        co_await WaitForStatus(side);
    }
}

Routine StatusDisplayController::ShowEffects(List<PlayerState::RecurringEffectInfo> effects, PlayerType side)
{
    for (const PlayerState::RecurringEffectInfo& effect : effects) {
        Busy(side) = true;
        ShowRecurringStatus(effect, side);
        co_await WaitForStatus(side);
    }
}

// The longest stands for all.
Routine StatusDisplayController::ShowBleeds(List<PlayerState::BleedInfo> bleeds, PlayerType side)
{
    if (bleeds.empty()) co_return;
    const PlayerState::BleedInfo longest = *std::ranges::max_element(bleeds, {}, &PlayerState::BleedInfo::turnsLeft);
    // Below zero nothing is shown; a bleed with 0 turns left still is. Of bleeds with 2, 4 and 1
    // turns, the 4 is announced.
    if (longest.turnsLeft < 0) co_return;
    Busy(side) = true;
    ShowBleedStatus(longest, side);
    co_await WaitForStatus(side);
}

template <class T, class P>
static List<T> Those(const List<T>& all, P matches)
{
    List<T> found;
    std::ranges::copy_if(all, std::back_inserter(found), matches);
    return found;
}
static bool IsStun(const PlayerState::RecurringEffectInfo& effect) { return effect.Type == kStun; }
static bool IsHeld(const PlayerState& combatant) { return combatant.pinned || combatant.inSubmission; }

// Awaits the playing side's groups in turn: boosts, heals, bleeds, other effects, then stuns cast
// by the waiting side. The waiting side's own news runs beside them in a second routine, which
// works because each side has its own texts, tweens and busy flag.
Routine StatusDisplayController::ShowStatusStack()
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    const Ptr<PlayerState> playing = game ? game->currentPlayer : nullptr, waiting = game ? game->OpponentPlayer() : nullptr;
    if (!playing || !waiting) co_return;
    isShowingBothPlayerAndOpp = false;
    if (shouldShowBleedStackForOpp || shouldShowDamageModStackForOpp || shouldShowStunEffectForOpp) {
        Empty();
        StartRoutine(ShowStatusStackForOpponent(playing, waiting));
    }
    const PlayerType side = playing->Type;
    const auto isOfType = [](StackType type) {
        return [type](const PlayerState::RecurringEffectInfo& effect) {
            // Stuns are left out because those in this list were cast by the playing side and
            // belong on the other panel.
            return CompareEffectDisplayType(effect.Type) == type && !IsStun(effect);
        };
    };
    co_await ShowBoosts(playing->damageBoostList, side);
    co_await ShowEffects(Those(playing->recurringEffectList, isOfType(StackType::buff)), side);
    co_await ShowBleeds(playing->bleedList, side);
    co_await ShowEffects(Those(playing->recurringEffectList, isOfType(StackType::status)), side);
    // A stun is listed with the side that cast it.
    if (!IsHeld(*playing)) co_await ShowEffects(Those(waiting->recurringEffectList, IsStun), side);
    // A last pause of 0.1 s if the other routine is still going; it does not wait for that
    // routine's end.
    if (isShowingBothPlayerAndOpp) co_await Seconds(0.1);
}

// What the playing side has just done to the other one.
Routine StatusDisplayController::ShowStatusStackForOpponent(Ptr<PlayerState> playing, Ptr<PlayerState> waiting)
{
    isShowingBothPlayerAndOpp = true;
    const PlayerType side = waiting->Type;
    if (shouldShowDamageModStackForOpp) {
        // Takes the new boosts out and leaves the list empty, so a later run does not announce
        // them again. They serve as a filter on damageBoostList: a fresh Red 20 for 1 turn also
        // lets an older Red 20 for 3 turns through, and ShowBoosts then shows one panel with 3.
        const List<PlayerState::DamageBoostInfo> fresh = std::exchange(waiting->onTurnDamageBoostInfoTemp, {});
        co_await ShowBoosts(Those(waiting->damageBoostList,
                                [&](const PlayerState::DamageBoostInfo& boost) {
                                    return fresh.Any(
                                        [&](const PlayerState::DamageBoostInfo& one) { return DamageBoostStatusInfo(one).IsLike(boost); });
                                }),
            side);
    }
    if (shouldShowBleedStackForOpp) co_await ShowBleeds(waiting->bleedList, side);
    // Read from the caster's list, though shown on the waiting side; a combatant who is pinned or
    // in a submission gets no stun panel.
    if (shouldShowStunEffectForOpp && !IsHeld(*waiting)) co_await ShowEffects(Those(playing->recurringEffectList, IsStun), side);
    // Reset after the last panel, because the methods that show a boost, bleed or effect consult
    // isShowingBothPlayerAndOpp while this routine runs.
    isShowingBothPlayerAndOpp = shouldShowBleedStackForOpp = shouldShowDamageModStackForOpp = shouldShowStunEffectForOpp = false;
}

// ---- Signs beside the portraits

DESCRIBE(BleedStatusVFXController_r49) { FIELDS(stackObj, stackText) }

void BleedStatusVFXController_r49::ShowStackCount(int stackCount)
{
    // The number appears from 2 upwards; a single bleed shows none.
    Switch(stackObj, stackCount > 1);
    Write(stackText, Grouped(stackCount));
}

DESCRIBE(DamageModStatusVFXController_r49)
{
    FIELDS(damageBoostObj, damageReduceObj, damageBoostImage, damageReduceImage, stackObj, stackCount, vfxBuff, vfxDebuff, p1VFXRoot,
        p2VFXRoot, damageBootsSprite, damageReduceSprite)
}

// The sprite lists must follow kOrder: Red is at place 5. A colour outside it, such as None,
// yields 0, the same place as Black.
int DamageModStatusVFXController_r49::GetSpriteIndex(GemType color)
{
    static constexpr GemType kOrder[] = {
        GemType::Black, GemType::Blue, GemType::Green, GemType::Purple, GemType::Rainbow, GemType::Red, GemType::Yellow};
    const auto* const found = std::ranges::find(kOrder, color);
    return found == std::end(kOrder) ? 0 : int(found - kOrder);
}

void DamageModStatusVFXController_r49::ShowDamageStatus(const StatusDisplayController::DamageBoostStatusInfo& boost)
{
    const bool isBoost = boost.damageBoostPercent >= 0;
    Switch(damageBoostObj, isBoost);
    Switch(vfxBuff, isBoost);
    Switch(damageReduceObj, !isBoost);
    Switch(vfxDebuff, !isBoost);
    Switch(stackObj, boost.stackCount > 1);
    Write(stackCount, Grouped(boost.stackCount));
    const size_t place = size_t(GetSpriteIndex(boost.color));
    if (damageBoostImage && place < damageBootsSprite.size()) damageBoostImage->SetSprite(damageBootsSprite[place]);
    if (damageReduceImage && place < damageReduceSprite.size()) damageReduceImage->SetSprite(damageReduceSprite[place]);
}

// A side of 1 means the first root and other values the second; the caller passes PlayerType as a
// number.
void DamageModStatusVFXController_r49::SetAnchorVFX(int side)
{
    const Ref<Transform>& root = side == 1 ? p1VFXRoot : p2VFXRoot;
    for (const Ref<SceneObject>& fx : {vfxBuff, vfxDebuff}) {
        if (!fx || !root) continue;
        fx->SetParent(&root->GetObject());
        // Zeroed after the change of parent, as a local position is measured from the new one.
        fx->GetTransform().SetLocalPosition({});
    }
}
