#include "battle/hud/BattleBoostTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/BuffData.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(BattleBoostTileScript)
{
    FIELDS(Icon, turnLeftBadgeIcon, bgBuffIcon, turnLeftText, descriptionText, descriptionBossText, descriptionStackText, tweenIcon,
        tweenBossDesc, tweenStack, tweenDebuffDecrease, ringEffect, bgBuff, bgDeBuff, toolTipPosition)
    BUTTONS(ShowBuffInfo)
}

// ---- What it shows

void BattleBoostTileScript::Populate(const Ptr<BuffData>& buff, bool onPlayerSide, bool isGood)
{
    buffData = buff;
    isOnPlayerSide = onPlayerSide;
    LoadBoostIcon(buff->IconName);
    if (bgBuffIcon) bgBuffIcon->SetSprite(isGood ? bgBuff : bgDeBuff);
    Switch(turnLeftBadgeIcon, buff->Effect != BuffEffectType::Suppression);
    if (buff->Effect == BuffEffectType::DamageCaping || buff->Effect == BuffEffectType::Thorns) SetTurnLeft("", buff->durationLeftInBattle);
    ShowTurns(turnLeft());
    Write(descriptionText, ZQXLocalization::Get(buff->displayNameInBattle));
    Switch(descriptionText, false);
    if (buff->Effect == BuffEffectType::ChanceCreateGemColor) GetObject().SetActive(false); // until it has made something
}

void BattleBoostTileScript::Populate_R41(const Look& look)
{
    if (look.isBossBuff) {
        isBuff = look.isBuff;
        if (bgBuffIcon) bgBuffIcon->SetSprite(isBuff ? bgBuff : bgDeBuff);
        Switch(bgBuffIcon, true);
    }
    isOnPlayerSide = look.side == 0;
    if (look.retries < 1) LoadBoostIcon(look.iconName);
    else LoadBoostIconWithRetry(look.iconName, look.retries);
    Switch(turnLeftBadgeIcon, true);
    if (!look.isBossBuff && !look.desc.empty()) Write(descriptionText, look.desc);
}

void BattleBoostTileScript::LoadBoostIcon(const std::string& iconName)
{
    if (!Icon || iconName.empty()) return;
    if (const Ptr<Sprite> sprite = ZQXResourceManager::LoadResource<Sprite>(iconName)) Icon->SetSprite(sprite);
    else ZQXResourceManager::LoadOnDemandLooseTextureToImage(iconName, Icon);
}

void BattleBoostTileScript::LoadBoostIconWithRetry(const std::string& iconName, int retries)
{
    if (!Icon || iconName.empty()) return;
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(
        iconName, Icon, Bind(this, [iconName, retries](BattleBoostTileScript& self, const Ptr<Texture>& texture) {
            if (!texture && retries > 0) self.LoadBoostIconWithRetry(iconName, retries - 1);
        }));
}

Ref<Transform> BattleBoostTileScript::IconTransform() const { return Icon ? Ref<Transform>(&Icon->GetTransform()) : nullptr; }
BuffEffectType BattleBoostTileScript::GetBuffEffectType() const { return buffData ? buffData->Effect : BuffEffectType::None; }

// ---- The turns that are left

int BattleBoostTileScript::turnLeft() const
{
    int64_t sum = 0;
    for (const auto& [id, effect] : battleBoostDict) sum += effect.turnLeft;
    return int(std::min<int64_t>(sum, kLongest));
}

void BattleBoostTileScript::ShowTurns(int turns) { Write(turnLeftText, turns == kNoEnd || turns == kLongest ? "∞" : Grouped(turns)); }

void BattleBoostTileScript::SetTurnLeft(const std::string& id, int turn)
{
    BattleBoostData* const known = battleBoostDict.Find(id);
    if (!known) battleBoostDict.Add(id, {.id = id, .turnLeft = turn});
    else if (turn == 0) battleBoostDict.Remove(id);
    else known->turnLeft = turn;
}

void BattleBoostTileScript::SetAllTurnLeft(int turn)
{
    for (auto& [id, effect] : battleBoostDict) effect.turnLeft = turn;
}

void BattleBoostTileScript::UpdateBattleBoostData(const BattleBoostData& effect)
{
    if (battleBoostDict.Contains(effect.id)) return;
    BattleBoostData& added = battleBoostDict.Add(effect.id, effect);
    added.turnLeft = 0;
    if (!effect.isBossBuff) added.value.clear();
}

void BattleBoostTileScript::UpdateTurnLeft_R41(int turns, bool checkAnimDescLbl, const std::string& id, bool isBossBuff)
{
    const BattleBoostData* const known = id.empty() ? nullptr : battleBoostDict.Find(id);
    const int before = known ? known->turnLeft : turnLeft();
    if (id.empty()) SetAllTurnLeft(turns);
    else SetTurnLeft(id, turns);

    const int now = turnLeft();
    GetObject().SetActive(now > 0);
    if (now > 0) {
        int longest = 0;
        for (const auto& [key, effect] : battleBoostDict) longest = std::max(longest, effect.turnLeft);
        ShowTurns(longest);
        if (checkAnimDescLbl && before < now && descriptionText && !descriptionText->GetText().empty()) PlayActiveBuff();
        else Switch(descriptionText, false);
    }
    if (!isBossBuff) return;
    ShowBossMessage(id);
    if (!isBuff) PlayTween(tweenDebuffDecrease);
}

void BattleBoostTileScript::RefreshTurnLeft(int turns, const std::string& id)
{
    if (id.empty()) SetAllTurnLeft(turns);
    else SetTurnLeft(id, turns);
    const int now = turnLeft();
    ShowTurns(now);
    if (now == 0) SetInActive();
}

void BattleBoostTileScript::RefreshTurnLeft(const std::string& id)
{
    if (buffData) RefreshTurnLeft(buffData->durationLeftInBattle, id);
}

void BattleBoostTileScript::UpdateTurnLeft(const std::string& id, int turn)
{
    SetTurnLeft(id, turn);
    ShowTurns(turnLeft());
}

// ---- The moment when it acts

static void ShowWhile(const Ref<ZQXText>& label, const Ref<UITweenController>& tween)
{
    if (!label) return;
    Switch(label, true);
    if (tween) tween->PlayWithCallback(Bind(label.get(), [](ZQXText& self) { self.GetObject().SetActive(false); }));
}

void BattleBoostTileScript::PlayActiveBuff() { ShowWhile(descriptionText, tweenIcon); }

void BattleBoostTileScript::SetActive(bool isBossBuff)
{
    Switch(descriptionBossText, true);
    Switch(descriptionStackText, true);
    Switch(ringEffect, isBossBuff);
    PlayActiveBuff();
}

void BattleBoostTileScript::SetInActive() { Switch(ringEffect, false); }

// Tiles stand side by side, and their texts are longer than they are wide: the last one to speak is heard.
void BattleBoostTileScript::SilenceNeighbours() const
{
    const Ref<SceneObject> row = GetObject().GetParent();
    if (!row) return;
    for (const Ref<BattleBoostTileScript>& other : row->GetComponentsBelow<BattleBoostTileScript>()) {
        if (other.get() == this) continue;
        Switch(other->descriptionBossText, false);
        Switch(other->descriptionStackText, false);
    }
}

BattleBoostTileScript::BossMessage BattleBoostTileScript::BuildBossBattleMessage(const BattleBoostData& effect) const
{
    const int stack = battleBoostDict.Count();
    BossMessage message{.stack = ZQXLocalization::Get("!!R55_BATTLE_MESSAGE_STACKED") + std::to_string(stack)};
    List<std::string> values = Split(effect.value, ':');
    for (std::string& value : values)
        if (int number = 0;
            !value.empty() && std::ranges::all_of(value, [](char c) { return c >= '0' && c <= '9'; }) && TryParseNumber(value, number))
            value = std::to_string(int64_t(number) * stack);
    if (values.Count() == 1) message.description = Format(ZQXLocalization::Get(effect.desc), values[0]);
    if (values.Count() == 2) message.description = Format(ZQXLocalization::Get(effect.desc), values[0], values[1]);
    return message;
}

void BattleBoostTileScript::ShowBossMessage(const std::string& id)
{
    SilenceNeighbours();
    const BattleBoostData* const effect = battleBoostDict.Find(id);
    if (!effect) return;
    const BossMessage message = BuildBossBattleMessage(*effect);
    Write(descriptionBossText, message.description);
    ShowWhile(descriptionBossText, tweenBossDesc);
    if (std::exchange(cachedStack, battleBoostDict.Count()) == battleBoostDict.Count()) return;
    Write(descriptionStackText, message.stack);
    ShowWhile(descriptionStackText, tweenStack);
}

// The text with one or two values in it; nothing when it has room for another number of them.
static std::string Filled(const std::string& key, const List<std::string>& values)
{
    const std::string text = ZQXLocalization::Get(key);
    const auto has = [&](const char* place) { return text.find(place) != std::string::npos; };
    if (values.Count() == 1 && has("{0}")) return Format(text, values[0]);
    if (values.Count() == 2 && has("{0}") && has("{1}")) return Format(text, values[0], values[1]);
    return {};
}

// What an effect without values does, its buff or its title tells.
std::string BattleBoostTileScript::TextOf(const std::string& id) const
{
    const BattleBoostData* const effect = battleBoostDict.Find(id);
    if (effect && !effect->value.empty()) return Filled(effect->desc, Split(effect->value, ':'));
    if (buffData) return buffData->Desc;
    return effect && !effect->isBossBuff ? effect->desc : "";
}

void BattleBoostTileScript::ShowBuffInfo()
{
    List<std::string> blocks;
    for (const auto& [id, effect] : battleBoostDict) {
        const std::string line = TextOf(id);
        const std::string label = ZQXLocalization::Get(effect.isBossBuff ? "!!TURN" : "!!R55_BATTLE_BOOST_ACTION");
        const std::string turns = effect.turnLeft == kNoEnd || effect.turnLeft == kLongest ? "∞" : std::to_string(effect.turnLeft);
        blocks.Add((line.empty() ? "" : Format("<color=silver>{0}</color>\n", line)) +
                   Format("<size=25><b><i><color=white>{0}: {1}</color></i></b></size>", label, turns));
    }
    if (blocks.empty() && buffData) blocks.Add(buffData->Desc); // nobody counts its turns
    const Ref<UIToolTipController> tooltip = UIToolTipController::Instance();
    if (!tooltip || blocks.empty()) return;
    using Tail = UIToolTipController::TailDirection;
    tooltip->Show(toolTipPosition ? Ref<SceneObject>(&toolTipPosition->GetObject()) : Ref<SceneObject>(&GetObject()),
        {.tailDirection = isOnPlayerSide ? Tail::Left : Tail::Right, .fixedWidth = 250, .align = TextAnchor::UpperRight},
        JoinTexts(blocks, "\n------------------------------\n"));
}
