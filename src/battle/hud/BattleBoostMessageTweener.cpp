#include "battle/hud/BattleBoostMessageTweener.h"

#include "battle/board/BattleHudAbilityEffectsController_R50.h"
#include "battle/fight/RoutineQueue.h"
#include "battle/hud/BattleBoostMessageController_R50.h"
#include "battle/rules/GemData.h"
#include "battle/rules/GemNames.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "superstars/rows/AbilityData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Fraction.h"
#include "ui/text/Grouped.h"
#include "ui/text/Percent.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"
#include "ui/tweens/UITweener.h"

using Messages = BattleBoostMessageTweener;

DESCRIBE(BattleBoostMessageTweener)
{
    FIELDS(bigTitleText, bigTitleMessageTween, kickoutDmgGroup, damReduceGroup, mpReduceGroup, gemGenerateGroup, moveGenerateGroup,
        damCappedGroup, reflectedGroup, suppressedGroup, groupNormalMessage, groupCreateGemMessage)
    FIELDS(kickoutDmgTween, damReduceTween, mpReduceTween, gemGenerateTween, moveGenerateTween, damCapTween, reflectedTween,
        suppressedTween, tweenNormalMessage, tweenCreateGemMessage)
    FIELDS(kickoutDmgTitleText, kickoutDmgText, reduceTitleText, reduceText, mpReduceText, gemGenerateText, moveGenerateText, moveNameText,
        damCappedTextGem, damCappedTextMove, damCappedTextTotal, damCappedMoveLeft)
    FIELDS(reflectedTextGem, reflectedTextMove, reflectedTextTotal, reflectedMoveLeft, reflectedDamageText, titleTextNormalMessage,
        textNormalMessage, titleTextCreateGemMessage, textCreateGemMessage, suppressedTextListPlayer, suppressedTextListOpponent, awaitTime)
}

static constexpr float kUsual = 2.8f; // s that a message is seen
static size_t PlaceOf(bool isPlayer) { return isPlayer ? 0 : 1; }

template <class T>
static Ref<T> At(const List<Ref<T>>& list, size_t place)
{
    return place < list.size() ? list[place] : nullptr;
}

// ---- The queue

void BattleBoostMessageTweener::OnCreated() { routineQueue = New<RoutineQueue>(this); }
void BattleBoostMessageTweener::OnFirstFrame() { routineQueue->StartLoop(); }

void BattleBoostMessageTweener::Enqueue(Routine message)
{
    routineQueue->EnqueueAction(std::move(message));
    routineQueue->EnqueueWait(awaitTime);
}

void Messages::QueuReduction(bool isPlayer, int realDamage, int damageOrigin, bool isGemDam)
{
    Enqueue(PopulateReduction(PlaceOf(isPlayer), realDamage, damageOrigin, isGemDam));
}
void Messages::QueuDamCapped(bool isPlayer, int moveLeft, BuffParamType paramType, float cappedValue, const Blow& blow)
{
    Enqueue(PopulateDamCapped(PlaceOf(isPlayer), moveLeft, paramType, cappedValue, blow));
}
void Messages::QueueDamReflected(bool isPlayer, int moveLeft, int reflectedDamage, float reflectedPercent, const Blow& blow)
{
    Enqueue(PopulateDamReflected(PlaceOf(isPlayer), moveLeft, reflectedDamage, reflectedPercent, blow));
}
void Messages::QueueMoveSuppressed(bool isPlayer, const Ptr<List<MoveSuppressionInfo>>& moves)
{
    Enqueue(PopulateMoveSuppressed(PlaceOf(isPlayer), moves));
}
void Messages::QueueKickoutDmg(bool isPlayer, int value) { Enqueue(PopulateKickoutDmg(PlaceOf(isPlayer), value)); }
void Messages::QueueCreateRandomGemColor(bool isPlayer, const std::string& message)
{
    Enqueue(PopulateCreateRandomGemColor(PlaceOf(isPlayer), message));
}
void Messages::QueueMPDeduct(bool isPlayer, const Map<GemType, int>& points) { Enqueue(PopulateMPDeduct(PlaceOf(isPlayer), points)); }
void Messages::QueueGemGenerate(bool isPlayer, const std::string& text, const List<Ref<Transform>>& targets)
{
    Enqueue(PopulateGemGenerate(PlaceOf(isPlayer), text, targets));
}
void Messages::QueueMoveGenerate(bool isPlayer, const std::string& text, const List<Ref<Transform>>& targets, bool isSCGMove)
{
    Enqueue(PopulateMoveGenerate(PlaceOf(isPlayer), text, targets, isSCGMove));
}
void Messages::QueueNormalMessage(int side, const std::string& title, const std::string& text, float seconds)
{
    Enqueue(SetupUINormalMessage(PlaceOf(side == 0), title, text, seconds));
}

// ---- Panels

// Seconds of 0 or less leave the tweens as they were designed.
void BattleBoostMessageTweener::Open(const Panel& panel, size_t side, float seconds)
{
    Switch(At(this->*panel.group, side), true);
    const Ref<UITweenController> tween = At(this->*panel.tween, side);
    if (!tween) return;
    if (seconds > 0)
        for (const Ref<UITweener>& part : tween->Tweens())
            if (part) part->duration = seconds;
    tween->Play();
}

Routine BattleBoostMessageTweener::Present(Panel panel, size_t side, float seconds, float rest)
{
    Open(panel, side, seconds);
    co_await Seconds(seconds + rest);
}

void BattleBoostMessageTweener::SwitchAll(const PerSide<SceneObject>& groups, bool isActive)
{
    for (const Ref<SceneObject>& group : groups) Switch(group, isActive);
}

void BattleBoostMessageTweener::ActiveGemGenerate(bool isActive, int side) { Switch(At(gemGenerateGroup, size_t(side)), isActive); }
void BattleBoostMessageTweener::ActiveMoveGenerate(bool isActive, int side) { Switch(At(moveGenerateGroup, size_t(side)), isActive); }

void BattleBoostMessageTweener::ActiveSuppressed(bool isActive)
{
    for (const PerSide<ZQXText>* lines : {&suppressedTextListPlayer, &suppressedTextListOpponent})
        for (const Ref<ZQXText>& line : *lines) Switch(line, false);
    SwitchAll(suppressedGroup, isActive);
}

void BattleBoostMessageTweener::ActiveKickoutDmg(bool isActive)
{
    SwitchAll(kickoutDmgGroup, isActive);
    if (isActive) return;
    for (const Ref<UITweenController>& tween : kickoutDmgTween)
        if (tween) tween->ResetToBeginning();
}

void BattleBoostMessageTweener::ActiveCreateGemColor(int side, bool isActive)
{
    Switch(At(groupCreateGemMessage, size_t(side)), isActive);
    if (const Ref<UITweenController> tween = At(tweenCreateGemMessage, size_t(side)); tween && !isActive) tween->ResetToBeginning();
}

// ---- Messages. Their grounds grow with them. A text that lacks a placeholder, or has one too many, shows as it is.

static std::string Result(int now, int before) { return ZQXLocalization::Fill("!!BATTLE_MESSAGE_STAT_RESULT", now, before); }

Routine BattleBoostMessageTweener::PopulateReduction(size_t side, int realDamage, int damageOrigin, bool isGemDam)
{
    Write(At(reduceTitleText, side), ZQXLocalization::Get(isGemDam ? "!!BATTLE_MESSAGE_GEM_REDUC" : "!!BATTLE_MESSAGE_MOVE_REDUC"));
    Write(At(reduceText, side), Result(realDamage, damageOrigin));
    co_await Present({&Messages::damReduceGroup, &Messages::damReduceTween}, side, kUsual);
    ActiveDamReduce(false);
}

void BattleBoostMessageTweener::WriteBlow(
    const Blow& blow, const std::string& percent, const BlowKeys& keys, const Ref<ZQXText>& gemLine, const Ref<ZQXText>& moveLine)
{
    const auto line = [&](const char* key, const char* wholeKey, int damage, int origin) {
        return Format(ZQXLocalization::Get(damage == origin ? wholeKey : key), percent, damage, origin);
    };
    const bool hasMove = blow.target == BuffTargetType::Move || (blow.target == BuffTargetType::Both && blow.moveOrigin != 0);
    const bool hasGems = blow.target != BuffTargetType::Move;
    Write(gemLine, hasGems ? line(keys.gem, keys.wholeGem, blow.gemDamage, blow.gemOrigin) : "");
    Write(moveLine, hasMove ? line(keys.move, keys.wholeMove, blow.moveDamage, blow.moveOrigin) : "");
    Switch(gemLine, hasGems); // an empty line would take its place
    Switch(moveLine, hasMove);
}

Routine BattleBoostMessageTweener::PopulateDamCapped(size_t side, int moveLeft, BuffParamType paramType, float cappedValue, Blow blow)
{
    const bool isShare = paramType == BuffParamType::Percent;
    const std::string cap = Fraction(isShare ? cappedValue * 100 : cappedValue) + (isShare ? PercentSign() : "");
    Write(bigTitleText, ZQXLocalization::Get("!!BATTLE_MESSAGE_DMG_CAP_ANNOUNCING"));
    constexpr BlowKeys kKeys = {"!!BATTLE_MESSAGE_STAT_GEM_30_1", "!!BATTLE_MESSAGE_STAT_GEM_0_30_1", "!!BATTLE_MESSAGE_STAT_MOVE_30_1",
        "!!BATTLE_MESSAGE_STAT_MOVE_0_30_1"};
    WriteBlow(blow, cap, kKeys, At(damCappedTextGem, side), At(damCappedTextMove, side));
    Write(At(damCappedTextTotal, side), Result(blow.gemDamage + blow.moveDamage, blow.gemOrigin + blow.moveOrigin));
    Write(At(damCappedMoveLeft, side), moveLeft == -1 ? "" : ZQXLocalization::Fill("!!BATTLE_MESSAGE_DURATION", moveLeft));
    PlayTween(bigTitleMessageTween);
    co_await Present({&Messages::damCappedGroup, &Messages::damCapTween}, side, kUsual);
    ActiveDamcap(false);
}

Routine BattleBoostMessageTweener::PopulateDamReflected(size_t side, int moveLeft, int reflectedDamage, float reflectedPercent, Blow blow)
{
    Write(bigTitleText, ZQXLocalization::Get("!!BATTLE_MESSAGE_THORN_ANNOUNCING"));
    constexpr BlowKeys kKeys = {
        "!!BATTLE_MESSAGE_STAT_GEM", "!!BATTLE_MESSAGE_STAT_GEM_0", "!!BATTLE_MESSAGE_STAT_MOVE", "!!BATTLE_MESSAGE_STAT_MOVE_0"};
    WriteBlow(
        blow, NumberText(ToInt(RoundHalfEven(reflectedPercent * 100))), kKeys, At(reflectedTextGem, side), At(reflectedTextMove, side));
    const int origin = blow.gemOrigin + blow.moveOrigin;
    Write(At(reflectedTextTotal, side), Result(blow.gemDamage + blow.moveDamage, origin));
    Write(At(reflectedMoveLeft, side), ZQXLocalization::Fill("!!BATTLE_MESSAGE_DURATION", moveLeft));
    Write(At(reflectedDamageText, side), Result(reflectedDamage, origin));
    PlayTween(bigTitleMessageTween);
    co_await Present({&Messages::reflectedGroup, &Messages::reflectedTween}, side, kUsual);
    ActiveReflected(false);
}

// "Red" in red, and a text for all colours.
static std::string ColorNameOfMove(const std::string& moveID)
{
    const Ptr<AbilityData> move = AbilityDataManager::Instance().GetData(moveID, /*allowNull=*/true);
    const Ptr<GemData> gem = move && move->CType() != GemType::None ? GemDataManager::Instance().GetDataByGemType(move->CType()) : nullptr;
    if (!gem) return {};
    return TFUtils::GetGemTextColor(
        move->CType(), move->CType() == GemType::Rainbow ? ZQXLocalization::Get("!!GEM_ALL") : gem->DisplayName());
}

Routine BattleBoostMessageTweener::PopulateMoveSuppressed(size_t side, Ptr<List<MoveSuppressionInfo>> moves)
{
    ActiveSuppressed(false);
    if (moves->empty()) co_return;
    const List<Ref<ZQXText>>& lines = side == 0 ? suppressedTextListPlayer : suppressedTextListOpponent;
    for (size_t i = 0; i < std::min(lines.size(), moves->size()); ++i) {
        const MoveSuppressionInfo& move = (*moves)[i];
        Switch(lines[i], true);
        Write(lines[i], ZQXLocalization::Fill("!!BATTLE_MESSAGE_SUPPRESSION", ColorNameOfMove(move.moveID), move.value, move.turnLeft));
    }
    co_await Present({&Messages::suppressedGroup, &Messages::suppressedTween}, side, kUsual);
    ActiveSuppressed(false);
}

Routine BattleBoostMessageTweener::PopulateKickoutDmg(size_t side, int value)
{
    const bool isLess = value < 1;
    Write(At(kickoutDmgTitleText, side),
        ZQXLocalization::Get(isLess ? "!!R29_BATTLE_MESSAGE_KICKOUT_DEC_TITLE" : "!!R29_BATTLE_MESSAGE_KICKOUT_INC_TITLE"));
    Write(At(kickoutDmgText, side), ZQXLocalization::Fill("!!R29_BATTLE_MESSAGE_KICKOUT_MOD", (isLess ? " " : " +") + Grouped(value)));
    Open({&Messages::kickoutDmgGroup, &Messages::kickoutDmgTween}, side, 0);
    co_await NextFrame();
}

Routine BattleBoostMessageTweener::PopulateCreateRandomGemColor(size_t side, std::string message)
{
    Write(At(titleTextCreateGemMessage, side), ZQXLocalization::Get("!!R29_BATTLE_MESSAGE_CREATE_GEM_TITLE"));
    Write(At(textCreateGemMessage, side), message);
    Open({&Messages::groupCreateGemMessage, &Messages::tweenCreateGemMessage}, side, 0);
    co_await NextFrame();
}

Routine BattleBoostMessageTweener::PopulateMPDeduct(size_t side, Map<GemType, int> points)
{
    const std::string key = ZQXLocalization::Get("!!R29_BATTLE_MESSAGE_MP_REDUCT_VALUE");
    std::string lines;
    Map<int, bool> amounts;
    for (const auto& [gem, amount] : points) {
        amounts.Set(amount, true);
        if (amount > 0) lines += Format(key, GetGemName(gem), amount) + "\n";
    }
    if (points.Count() > 1 && amounts.Count() == 1 && (*amounts.begin()).key > 0)
        lines = Format(key, ZQXLocalization::Get("!!R29_ALL_MOVES"), (*amounts.begin()).key);
    Write(bigTitleText, "");
    Write(At(mpReduceText, side), lines);
    co_await Present({&Messages::mpReduceGroup, &Messages::mpReduceTween}, side, kUsual);
    ActiveMPReduced(false);
}

Routine BattleBoostMessageTweener::LightTargets(List<Ref<Transform>> targets)
{
    co_await Seconds(1.5);
    if (const auto& effects = BattleHudAbilityEffectsController_R50::Instance())
        for (const Ref<Transform>& target : targets)
            if (target) effects->GlowEffectFly(target, nullptr, 0.75f);
}

Routine BattleBoostMessageTweener::PopulateGemGenerate(size_t side, std::string text, List<Ref<Transform>> targets)
{
    Write(bigTitleText, "");
    Write(At(gemGenerateText, side), Trim(text));
    StartRoutine(LightTargets(targets));
    co_await Present({&Messages::gemGenerateGroup, &Messages::gemGenerateTween}, side, kUsual);
    ActiveGemGenerate(false, int(side));
}

Routine BattleBoostMessageTweener::PopulateMoveGenerate(size_t side, std::string text, List<Ref<Transform>> targets, bool isSCGMove)
{
    Write(bigTitleText, "");
    Write(At(moveNameText, side), ZQXLocalization::Get(isSCGMove ? "!!HEADER_SCG_MOVE_GENERATION" : "!!HEADER_MOVE_GENERATION"));
    Write(At(moveGenerateText, side), Trim(text));
    StartRoutine(LightTargets(targets));
    co_await Present({&Messages::moveGenerateGroup, &Messages::moveGenerateTween}, side, kUsual);
    ActiveMoveGenerate(false, int(side));
}

Routine BattleBoostMessageTweener::SetupUINormalMessage(size_t side, std::string title, std::string text, float seconds)
{
    Write(At(titleTextNormalMessage, side), title);
    Write(At(textNormalMessage, side), text);
    co_await Present({&Messages::groupNormalMessage, &Messages::tweenNormalMessage}, side, seconds);
    ActiveUINormalMessage(false);
}
