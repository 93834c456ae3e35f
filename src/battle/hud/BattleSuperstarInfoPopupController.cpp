#include "battle/hud/BattleSuperstarInfoPopupController.h"

#include "app/startup/SceneFlowManager.h"
#include "battle/hud/HeroPortraitScript.h"
#include "core/EngineUtils.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Completion.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/TemplateParts.h"
#include "ui/text/Fraction.h"
#include "ui/text/Grouped.h"
#include "ui/text/Percent.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(SuperstarInfoMove) { FIELDS(root, frame, charge, name, level) }
DESCRIBE(SuperstarInfoColor) { FIELDS(gem, damage, gemDefense, gemDefenseFlat, moveDefense, moveDefenseFlat) }

DESCRIBE(BattleSuperstarInfoPopupController)
{
    TEMPLATE("Prefabs/battle_superstar_info");
    FIELD(moves).Size(3);
    FIELD(colors).Size(6);
    FIELDS(SuperstarNameLabel, HealthValue, HealthBar, CritGemValue, CritMoveValue, CritDMGGemValue, CritDMGMoveValue, DodgeGemValue,
        DodgeMoveValue, BoostScrollableList, BoostTileObject)
    OPTIONAL_FIELDS(ShowTweens, HideTweens, ShowSound, HideSound, clickSound, TxtCountEffet, TxtCoutDFEffet, TxtCoutDEffet,
        boostTrainerList, BoostPerksList, boostBuffRuneList, boostBeltRuneList, NoBoostsObject, NoActiveTrainer, NoAcitvePerk,
        NoActiveBeltRune, ObjFlagBG, ObjmedalsBG)
    OPTIONAL_FIELDS(bioInfoTarget, GemsDamageInfoTarget, GemsDefenseInfoTarget, MoveDefenseInfoTarget, TrainerInfoTarget, PerkInfoTarget)
    OPTIONAL_FIELDS(StatScalingTileObject, flagTemplate, BoostTileRuneObj, BoostTileBeltObj, movesToolTipTemplate, PerkToolTipTemplate,
        RuneToolTipTemplate, TrainerToolTipTemplate, GemdamageToolTipTemplate, GemDefenseToolTipTemplate, MoveDefenseToolTipTemplate)
    BUTTONS(HeroPortraitCloseInfo, OnClickBioInfo, OnClickToolTipGem, OnClickToolTipGemDefense, OnClickToolTipMoveDefense,
        OnClickToolTipTrainer, OnClickPerkToolTip)
}

// ---- Coming and going

void BattleSuperstarInfoPopupController::Show(const Ptr<WrestlerItem>& wrestler, bool isOpponent)
{
    Wrestler = wrestler;
    if (!wrestler) return;
    isOpp = isOpponent;
    m_figures.emplace(wrestler, isOpponent);
    if (isOpponent) m_attributes = wrestler->GetListBossAttributeData();
    ShowHealth();
    CollectBuffs();
    m_figures->Finish();
    ShowMoves();
    ShowFigures();
    ShowCounts();
    UpdateBoostList();
    UpdateTrainer();
    Updateflag();
    UpdatePerks();
    UpdateBeltAndRune();
    PlaySound(ShowSound);
    PlayTween(ShowTweens);
    BackButtonManager::Listen(Bind(this, &BattleSuperstarInfoPopupController::HeroPortraitCloseInfo));
}

void BattleSuperstarInfoPopupController::HideAndDestroy()
{
    BackButtonManager::StopListening(Bind(this, &BattleSuperstarInfoPopupController::HeroPortraitCloseInfo));
    PlaySound(HideSound);
    const Completion<> destroy = [popup = Ref(&GetObject())] { DestroySoon(popup); }; // a second press may find it gone
    if (HideTweens) HideTweens->PlayWithCallback(destroy);
}

void BattleSuperstarInfoPopupController::HeroPortraitCloseInfo()
{
    const Ref<SceneObject> holder = GetObject().GetParent();
    const Ref<SceneObject> owner = holder ? holder->GetParent() : nullptr;
    const Ref<HeroPortraitScript> portrait = owner ? owner->GetComponentBelow<HeroPortraitScript>() : nullptr;
    if (portrait) portrait->OnCloseSuperstarInfo();
    else HideAndDestroy();
}

void BattleSuperstarInfoPopupController::OnFrame()
{
    if (Wrestler && SceneFlowManager::InBattleScene()) ShowHealth();
}

// ---- Numbers

void BattleSuperstarInfoPopupController::ShowHealth()
{
    const SuperstarFigures::Health health = m_figures->ReadHealth();
    HealthBar->SetFillAmount(health.full > 0 ? std::clamp(float(health.now) / float(health.full), 0.0f, 1.0f) : 0);
    Write(HealthValue, Format("{0} / {1}", Grouped(health.now), Grouped(health.full)));
}

static void ShowGem(const Ref<Image>& image, GemType color)
{
    if (const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance()) image->SetSprite(sprites->GetGemSprite(color));
}

void SuperstarInfoMove::Show(const Ptr<AbilityItem>& move) const
{
    Switch(root, move && move->Form);
    if (!move || !move->Form) return;
    ShowGem(frame, move->Form->CType());
    Write(name, ZQXLocalization::Get(move->Form->Name()));
    Switch(level, move->AbilityLevel() != 0);
    Write(level, ZQXLocalization::Fill("!!SUPERSTAR_INFO_LEVEL", move->AbilityLevel()));
    charge->SetColor(move->Form->GetGemColor());
}

void BattleSuperstarInfoPopupController::ShowMoves()
{
    for (size_t i = 0; i < moves.size(); ++i) {
        const Ptr<AbilityItem> move = i < Wrestler->AbilitySet.size() ? Wrestler->AbilitySet[i] : nullptr;
        moves[i].Show(move);
        if (move && move->Form) moves[i].charge->SetFillAmount(m_figures->startCharge[move->Form->CType()] / 10);
    }
}

// To hundredths, in its shortest form: "-12.5", but "0".
static std::string TakenOff(double value)
{
    const std::string text = Fraction(RoundHalfEven(value, 2), "0.##");
    return text == "0" ? text : "-" + text;
}

void BattleSuperstarInfoPopupController::ShowFigures()
{
    Write(SuperstarNameLabel, ZQXLocalization::Get(Wrestler->Form->Name()));
    for (size_t i = 0; i < colors.size(); ++i) ShowGem(colors[i].gem, SuperstarFigures::kColors[i]);
    if (!m_figures->isKnown) return;
    const SuperstarFigures& figures = *m_figures;
    for (size_t i = 0; i < colors.size(); ++i) {
        const GemType color = SuperstarFigures::kColors[i];
        Write(colors[i].damage, EngineUtils::FormatTruncateLargeNum(figures.damage[color]));
        Write(colors[i].gemDefense, TakenOff(figures.gems.percent[color] * 100) + PercentSign());
        Write(colors[i].gemDefenseFlat, TakenOff(figures.gems.flat[color]));
        Write(colors[i].moveDefense, TakenOff(figures.moves.percent[color] * 100) + PercentSign());
        Write(colors[i].moveDefenseFlat, TakenOff(figures.moves.flat[color]));
    }
    const std::pair<Ref<Text>, int> chances[] = {{CritGemValue, figures.critChance.gem}, {CritMoveValue, figures.critChance.move},
        {CritDMGGemValue, figures.critDamage.gem}, {CritDMGMoveValue, figures.critDamage.move}, {DodgeGemValue, figures.dodge.gem},
        {DodgeMoveValue, figures.dodge.move}};
    for (const auto& [label, percent] : chances) Write(label, Format("+{0}{1}", percent, PercentSign()));
}

// ---- Bubbles. They read their lists by position.

void BattleSuperstarInfoPopupController::ShowToolTip(
    const Ref<SceneObject>& target, const Ref<SceneObject>& bubble, const Ptr<ScreenInfo>& info)
{
    using Direction = UIToolTipController::TailDirection;
    const Ref<SceneObject> at = target ? target : Ref<SceneObject>(&SuperstarNameLabel->GetObject());
    if (bubble) UIToolTipController::Instance()->Show(at, {.tailDirection = Direction::AutoUpDown}, bubble, info);
}

void BattleSuperstarInfoPopupController::OnClickBioInfo()
{
    PlaySound(clickSound);
    ShowToolTip(bioInfoTarget, movesToolTipTemplate,
        New<ScreenInfo>(
            ScreenInfo{{"MoveDamage", Wrestler}, {"CritMove", List<int>{m_figures->critChance.move, m_figures->critDamage.move}},
                {"tooltipdown", true}, {"EffectMove", listEfMove}, {"Isopp", isOpp}}));
}

void BattleSuperstarInfoPopupController::OnClickToolTipGem()
{
    PlaySound(clickSound);
    List<int> numbers;
    for (GemType color : SuperstarFigures::kColors) numbers.Add(m_figures->damage[color]);
    numbers.Add(m_figures->critChance.gem);
    numbers.Add(m_figures->critDamage.gem);
    ShowToolTip(GemsDamageInfoTarget, GemdamageToolTipTemplate,
        New<ScreenInfo>(ScreenInfo{{"GemDamage", numbers}, {"WrestlerItem", Wrestler}, {"ToolTopDown", true}}));
}

static List<float> ListDefense(const SuperstarFigures::Defence& defence, int dodge)
{
    List<float> numbers;
    for (GemType color : {GemType::Red, GemType::Black, GemType::Yellow, GemType::Blue, GemType::Green, GemType::Purple}) {
        numbers.Add(float(RoundHalfEven(defence.flat[color], 2)));
        numbers.Add(float(RoundHalfEven(defence.percent[color] * 100, 2)));
    }
    numbers.Add(float(dodge));
    return numbers;
}

void BattleSuperstarInfoPopupController::OnClickToolTipGemDefense()
{
    PlaySound(clickSound);
    ShowToolTip(GemsDefenseInfoTarget, GemDefenseToolTipTemplate,
        New<ScreenInfo>(ScreenInfo{{"GemDefense", ListDefense(m_figures->gems, m_figures->dodge.gem)}, {"ToolTipdown", true}}));
}

void BattleSuperstarInfoPopupController::OnClickToolTipMoveDefense()
{
    PlaySound(clickSound);
    ShowToolTip(MoveDefenseInfoTarget, MoveDefenseToolTipTemplate,
        New<ScreenInfo>(ScreenInfo{{"MoveDefense", ListDefense(m_figures->moves, m_figures->dodge.move)}, {"ToolTipdown", true}}));
}

void BattleSuperstarInfoPopupController::OnClickToolTipTrainer()
{
    PlaySound(clickSound);
    if (ActiveBoostsTrainer.empty()) return;
    ShowToolTip(
        TrainerInfoTarget, TrainerToolTipTemplate, New<ScreenInfo>(ScreenInfo{{"Wrestler", Wrestler}, {"Trainer", ActiveBoostsTrainer}}));
}

void BattleSuperstarInfoPopupController::OnClickPerkToolTip()
{
    PlaySound(clickSound);
    if (boost_list.empty()) return;
    ShowToolTip(PerkInfoTarget, PerkToolTipTemplate, New<ScreenInfo>(ScreenInfo{{"Perk", boost_list}, {"PerkDec", boost_list_Dec}}));
}

void BattleSuperstarInfoPopupController::OnClickRuneToolTip(const Ref<RuneTileScript_R39>& tile)
{
    PlaySound(clickSound);
    ShowToolTip(Ref<SceneObject>(&tile->GetObject()), RuneToolTipTemplate, New<ScreenInfo>(ScreenInfo{{"buffRune", tile->RuneItem}}));
}
