#include "superstars/trainers/EntouragePreview.h"

#include "app/home/ScreenQueries.h"
#include "battle/rules/BoostController.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "engine/core/Format.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/trainers/RosterSuperstarTrainersController.h"
#include "superstars/trainers/RosterSuperstarTrainersGemStatAnim.h"
#include "superstars/trainers/RosterSuperstarTrainersSelectController.h"
#include "superstars/trainers/TrainerMoveTileController.h"
#include "ui/lists/ScrollRectEnsureVisible.h"
#include "ui/TemplateParts.h"
#include "ui/text/Fraction.h"
#include "ui/text/Percent.h"

DESCRIBE(EntouragePreview)
{
    FIELDS(offenseGems, defenseGems, baseGemStatColor, positiveGemStatColor, negativeGemStatColor, trainerMoveTileGroup, trainerMoveTile,
        DisplayTabMove, DisplayTabStat)
    OPTIONAL_FIELDS(GemStatAnimationTemplate, MoveScrollRect)
    BUTTONS(OnTapMoves, OnTapStat)
}

static constexpr int kMoves = 3; // in use at most; in the place of a missing one stand all that could be

BuffList EntouragePreview::BuffsOf(const Team& team)
{
    BuffList buffs;
    for (const Ptr<WrestlerItem>& member : team)
        for (const Ptr<BuffData>& buff :
            TrainerDataManager::Instance().GetActiveBuffAsTrainer(*member, TrainerDataManager::Order::ByTalent))
            buffs.Add(buff);
    return TrainerDataManager::GetFilteredBuff(buffs, TrainerData::TrainerType::User);
}

void EntouragePreview::Show(
    const Ptr<WrestlerItem>& trainee, const Team& set, const Team& selected, const Ref<RosterSuperstarTrainersController>& tab)
{
    if (!GetObject().IsActive()) { // nothing would move: trainers are picked on a page that covers this one
        m_due = [this, trainee, set, selected, tab] { Show(trainee, set, selected, tab); };
        return;
    }
    m_due = nullptr;
    const BuffList now = BuffsOf(set), next = BuffsOf(selected);
    ShowMoves(trainee, now, next, tab);
    ShowGems(*trainee, now, next, bool(tab));
}

void EntouragePreview::OnEnabled()
{
    if (m_due) StartRoutine(ShowWhatIsDue());
}
Routine EntouragePreview::ShowWhatIsDue()
{
    co_await NextFrame();
    if (m_due) std::exchange(m_due, nullptr)();
}

void EntouragePreview::Show(const Ptr<WrestlerItem>& superstar, const BuffList& buffs)
{
    ShowMoves(superstar, {}, buffs, nullptr);
    ShowGems(*superstar, {}, buffs, false);
}

// ---- Moves

void EntouragePreview::ShowMoves(
    const Ptr<WrestlerItem>& trainee, const BuffList& now, const BuffList& next, const Ref<RosterSuperstarTrainersController>& tab)
{
    Empty(trainerMoveTileGroup);
    List<std::string_view> shown;
    Ref<SceneObject> changed; // the first that does
    const auto add = [&](const Ptr<AbilityItem>& move, const Ref<RosterSuperstarTrainersController>& teller) {
        if (!move || shown.Contains(move->GetID())) return;
        shown.Add(move->GetID());
        const Ref<SceneObject> tile = Instantiate(trainerMoveTile, trainerMoveTileGroup);
        tile->SetActive(true);
        const bool isKnown = teller && teller->listMoveShowedAnim.Contains(std::string(move->GetID()));
        const auto change = tile->GetComponent<TrainerMoveTileController>()->Populate(move, &now, &next, teller, isKnown);
        if (teller && !changed && change != AbilityPreviewState::NO_CHANGE) changed = tile;
    };
    for (const Ptr<AbilityItem>& move : trainee->AbilitySet) add(move, tab);
    if (shown.Count() < kMoves)
        for (const Ptr<AbilityItem>& move : trainee->InnateCards) add(move, nullptr);
    m_scroll.Stop();
    if (MoveScrollRect && tab) m_scroll = StartRoutine(ScrollToChange(changed, now != next));
}

// Once the player is back from choosing and the list has its places. Moves or gems are shown from their top, unless the first move that
// changes stands too far below it.
Routine EntouragePreview::ScrollToChange(Ref<SceneObject> changed, bool isOtherTeam)
{
    while (FindOnStack<RosterSuperstarTrainersSelectController>()) co_await Seconds(0.05);
    co_await NextFrame();
    co_await NextFrame();
    const Ref<ScrollView> view = MoveScrollRect->GetComponent<ScrollView>();
    const bool showsMoves = DisplayTabMove->IsActive();
    if (showsMoves ? !changed : !isOtherTeam) co_return MoveScrollRect->TopViewOnItem(view->content);
    const auto corners = [](const SceneObject& object) { return object.GetRectTransform().GetWorldCorners(); };
    const float window = corners(view->GetObject()).topLeft.y - corners(view->GetObject()).bottomLeft.y;
    const bool isFar = showsMoves && corners(GetObject()).topLeft.y - corners(*changed).bottomLeft.y > window;
    MoveScrollRect->TopViewOnItem(isFar ? changed->GetComponent<RectTransform>() : GetComponent<RectTransform>());
}

// ---- Gems

EntouragePreview::Figures EntouragePreview::FiguresOf(const WrestlerItem& trainee, const BuffList& buffs)
{
    Figures figures;
    for (GemType color : kColors) {
        const auto stat = size_t(StatOfColor(color));
        const auto base = float(trainee.GetStat(WrestlerStat(stat)));
        const BoostEffect effect =
            BoostController::GetBoostPreviewEffectR15(buffs, {.effect = BuffEffectType::GemDamage, .input = base, .gem = color});
        figures.offense[stat] = effect.value;
        figures.defense[stat] = effect.defence;
    }
    return figures;
}

void EntouragePreview::ShowGems(const WrestlerItem& trainee, const BuffList& now, const BuffList& next, bool showsChange)
{
    for (const Ref<SceneObject>& change : std::exchange(GemStatAnimations, {})) DestroySoon(change);
    const Figures base = FiguresOf(trainee, {}), before = FiguresOf(trainee, now), after = FiguresOf(trainee, next);
    const bool announces = showsChange && DisplayTabStat->IsActive();
    const auto show = [&](const GemStats& gems, const GemStats::Figures& bases, const GemStats::Figures& olds,
                          const GemStats::Figures& news, bool isShare) {
        const auto labels = gems.ToArray();
        const auto write = [&](float value, float against) {
            const Color& color = value < against ? negativeGemStatColor : value > against ? positiveGemStatColor : baseGemStatColor;
            return Format("<color=#{0}>{1}{2}</color>", EngineExtensions::ToHexString(color),
                Fraction(isShare ? RoundHalfAway(double(value) * 100, 1) : double(value)), isShare ? PercentSign() : "");
        };
        for (size_t stat = 0; stat < labels.size(); ++stat) {
            if (!labels[stat]) continue;
            Write(labels[stat], write(news[stat], bases[stat]));
            if (announces && news[stat] != olds[stat])
                Announce(&labels[stat]->GetObject(), WrestlerStat(stat), write(news[stat], olds[stat]), news[stat] > olds[stat]);
        }
    };
    show(offenseGems, base.offense, before.offense, after.offense, false);
    show(defenseGems, base.defense, before.defense, after.defense, true);
}

void EntouragePreview::Announce(const Ref<SceneObject>& label, WrestlerStat stat, const std::string& text, bool rises)
{
    if (!GemStatAnimationTemplate) return;
    const Ref<SceneObject> change = Instantiate(GemStatAnimationTemplate, label->GetParent());
    change->SetActive(true);
    change->GetTransform().SetLocalPosition({});
    change->GetComponent<RosterSuperstarTrainersGemStatAnim>()->Populate(stat, text, rises);
    GemStatAnimations.Add(change);
}

void EntouragePreview::Open(const Ref<SceneObject>& page, const Ref<SceneObject>& other)
{
    Switch(page, true);
    Switch(other, false);
}
