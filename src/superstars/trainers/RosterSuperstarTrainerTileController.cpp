#include "superstars/trainers/RosterSuperstarTrainerTileController.h"

#include "app/profile/SilencedQuestion.h"
#include "battle/rules/BuffData.h"
#include "core/EngineUtils.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "superstars/trainers/EntourageChange.h"
#include "superstars/trainers/EntouragePreview.h"
#include "superstars/trainers/RosterSuperstarTrainersController.h"
#include "superstars/trainers/RosterSuperstarTrainersSelectController.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using Warning = LKPlayerData::DisableWarningType;

DESCRIBE(RosterSuperstarTrainerTileController)
{
    TEMPLATE("Prefabs/frontEnd_ss_entourage_tile");
    FIELDS(filledSlotObjs, emptySlotObjs, lockedSlotObjs, setButton, unsetButton, emptySlotButton, wrestlerTileParent, wrestlerTilePrefab,
        setCostLabel, unsetCostLabel)
    OPTIONAL_FIELDS(infoText, emptyLabel, lockedLabel, setCostIcon, unsetCostIcon, ShowInfoTween, HideInfoTween)
    BUTTONS(OnClick, OnClickSet, OnClickUnset, HideBoostToolTip)
}

// An evolved superstar is another object.
static bool IsSame(const Ptr<WrestlerItem>& a, const Ptr<WrestlerItem>& b)
{
    return a == b || (a && b && a->Form->GroupID() == b->Form->GroupID());
}

const Ptr<WrestlerItem>& RosterSuperstarTrainerTileController::Trainee() const { return trainerCtrl->Wrestler(); }
Ptr<WrestlerItem> RosterSuperstarTrainerTileController::setTrainer() const { return Trainee()->GetTrainerWrestlerAt(m_Index); }
bool RosterSuperstarTrainerTileController::IsUnset() const
{
    return m_State == State::Filled && m_SelectedTrainer && !IsSame(m_SelectedTrainer, setTrainer());
}

// ---- Showing the place

void RosterSuperstarTrainerTileController::Populate(const Ref<RosterSuperstarTrainersController>& tab, int place, EntourageKind kind)
{
    trainerCtrl = tab;
    m_Index = place;
    _entourageType = kind;
    otherOriginalTrainerTile = nullptr;
    Write(emptyLabel, ZQXLocalization::Get(kind == EntourageKind::Coach ? "!!R49_ENTOURAGE_NAME_COACH" : "!!R49_ENTOURAGE_NAME_TRAINER"));
    int stars = 0;
    WrestlerTier tier{};
    Trainee()->Form->GetTrainerSlotRequirement(place, stars, tier);
    Write(lockedLabel, WrestlerDataManager::TierRarityToString(stars, tier));
    m_SelectedTrainer = setTrainer();
    ShowTrainer();
    if (Trainee()->Form->IsTrainerSlotLockedForWrestler(place)) ShowState(State::Locked);
    else ShowState(m_SelectedTrainer ? State::Filled : State::Empty);
}

void RosterSuperstarTrainerTileController::Select(const Ptr<WrestlerItem>& trainer)
{
    m_SelectedTrainer = trainer;
    ShowTrainer();
    ShowState(trainer ? State::Filled : State::Empty);
}

static void ShowPrice(const Ref<Text>& label, const Ref<Image>& icon, int64_t cost, const Ptr<CurrencyData>& currency)
{
    Write(label, cost < 1 ? ZQXLocalization::Get("!!FREE") : EngineUtils::FormatTruncateLargeNum(double(cost)));
    Switch(icon, cost > 0);
    if (icon && currency && cost > 0) currency->LoadTextureToImage(icon);
}

void RosterSuperstarTrainerTileController::ShowState(State state)
{
    m_State = state;
    const List<Ref<SceneObject>>* parts[] = {&filledSlotObjs, &emptySlotObjs, &lockedSlotObjs};
    for (const auto* objects : parts)
        for (const Ref<SceneObject>& object : *objects) Switch(object, false);
    for (const Ref<SceneObject>& object : *parts[int(state)]) Switch(object, true);
    Switch(setButton, IsUnset());
    Switch(unsetButton, state == State::Filled && !IsUnset());
    if (state != State::Filled) return;
    const WrestlerData& row = *m_SelectedTrainer->Form;
    const Ptr<WrestlerItem> leaving = setTrainer();
    nCost = leaving ? leaving->Form->ContractBreakCost() : 0;
    ShowPrice(setCostLabel, setCostIcon, nCost, row.ContractBreakCurrency());
    ShowPrice(unsetCostLabel, unsetCostIcon, row.ContractBreakCost(), row.ContractBreakCurrency());
}

void RosterSuperstarTrainerTileController::ShowTrainer()
{
    Switch(m_WrestlerTile, bool(m_SelectedTrainer));
    if (!m_SelectedTrainer) return;
    if (!m_WrestlerTile) m_WrestlerTile = Instantiate(wrestlerTilePrefab, wrestlerTileParent)->GetComponent<WrestlerTileScript>();
    Switch(m_WrestlerTile, true);
    m_WrestlerTile->TileMode = WrestlerTileMode::TrainerBuild;
    m_WrestlerTile->Populate(m_SelectedTrainer);
    m_WrestlerTile->OverrideTalent(m_SelectedTrainer->Talent());
    m_WrestlerTile->SetRarityGroup(false);
    m_WrestlerTile->SetLevelGroup(false);
    m_WrestlerTile->SetTalentGroup(true);
    m_WrestlerTile->SetButtonInteractability(false); // the place itself is tapped
}

// ---- Picks

void RosterSuperstarTrainerTileController::OnTrainerSelected(const Ptr<WrestlerItem>& picked)
{
    Select(picked);
    trainerCtrl->OnTrainerSelect(*this);
}

// Nobody stands in two places: who is picked elsewhere leaves this one, and comes back when the player picks another one there.
void RosterSuperstarTrainerTileController::PreventDuplicateTrainer(const RosterSuperstarTrainerTileController& changed)
{
    if (m_State == State::Locked) return;
    const Ptr<WrestlerItem> own = setTrainer();
    if (own && IsSame(changed.m_SelectedTrainer, own))
        otherOriginalTrainerTile = const_cast<RosterSuperstarTrainerTileController*>(&changed);
    if (m_SelectedTrainer && IsSame(m_SelectedTrainer, changed.m_SelectedTrainer)) {
        Select(otherOriginalTrainerTile ? nullptr : own);
    } else if (!m_SelectedTrainer && otherOriginalTrainerTile && !IsSame(otherOriginalTrainerTile->m_SelectedTrainer, own)) {
        otherOriginalTrainerTile = nullptr;
        Select(own);
    }
}

// ---- Taps

void RosterSuperstarTrainerTileController::OnClick()
{
    if (m_State == State::Locked) ShowRequirement();
    else if (!Trainee()->IsPlayerHas()) Refuse(ZQXLocalization::Get("!!HUB_NOT_YOURS"));
    else if (m_State == State::Empty) OpenSelection();
    else OpenMenu();
}

void RosterSuperstarTrainerTileController::ShowRequirement()
{
    int stars = 0;
    WrestlerTier tier{};
    Trainee()->Form->GetTrainerSlotRequirement(m_Index, stars, tier);
    const char* key = _entourageType == EntourageKind::Coach ? "!!COACH_SLOT_REQUIREMENT" : "!!TRAINERS_SLOT_REQUIREMENT";
    const std::string text = stars > MiscParams::Instance().WrestlerRarityMax
                                 ? ZQXLocalization::Get("!!ROSTER_SEC_COMING_SOON")
                                 : ZQXLocalization::FillTag(key, "<rarity>", WrestlerDataManager::TierRarityToString(stars, tier));
    Refuse(text);
}
void RosterSuperstarTrainerTileController::Refuse(const std::string& reason)
{
    UIToolTipController::Instance()->Show(&GetObject(), {.timeout = 2}, reason);
    PlayErrorSound();
}

void RosterSuperstarTrainerTileController::OpenSelection()
{
    const Ref<RosterSuperstarTrainerTileController> self = this;
    UIManager::Instance()->QueuePush(RosterSuperstarTrainersSelectController::PREFAB_NAME,
        New<ScreenInfo>(ScreenInfo{{INFO_TRAINER_TILE, self}, {INFO_TRAINER_CONTROLLER, trainerCtrl}}));
}

void RosterSuperstarTrainerTileController::OpenMenu()
{
    using Entry = SimplePopupController::NewButtonContext;
    SimplePopupController::Instance()->ShowNewContext(wrestlerTileParent->GetTransform().GetPosition(),
        {{GetBoostText(), nullptr, Entry::ButtonColor::TipText},
            {ZQXLocalization::Get("!!BUTTON_MANAGE"), Bind(this, &RosterSuperstarTrainerTileController::Manage), Entry::ButtonColor::Green},
            {ZQXLocalization::Get("!!BUTTON_REPLACE"), Bind(this, &RosterSuperstarTrainerTileController::OpenSelection),
                Entry::ButtonColor::Orange}});
}

void RosterSuperstarTrainerTileController::Manage()
{
    const Ref<RosterSuperstarHubController> hub = UIManager::Instance()->TryGetScreen<RosterSuperstarHubController>();
    if (hub && !hub->R26CheckUnsetTrainer(m_SelectedTrainer))
        UIManager::Instance()->StartRoutine(hub->CoMoveToSSManageUI(m_SelectedTrainer));
}

// ---- Contracts

void RosterSuperstarTrainerTileController::OnClickSet()
{
    Ask(Warning::SetTrainer, {"!!TRAINERS_SET_TITLE", "!!TRAINERS_SET_CONFIRM"},
        Bind(this, [](RosterSuperstarTrainerTileController& self) { self.ConfirmSet(/*knowsItIsUseless=*/false); }));
}

void RosterSuperstarTrainerTileController::ConfirmSet(bool knowsItIsUseless)
{
    if (!IsUnset()) return;
    if (!knowsItIsUseless && !TrainerDataManager::Instance().GetBuffEffectiveness(*m_SelectedTrainer, *Trainee())) {
        const std::string body =
            ReplaceAll(ReplaceAll(ZQXLocalization::Get("!!TRAINER_WARNING_NOBUFF_DESC"), "<ss1>", m_SelectedTrainer->Form->Name()), "<ss2>",
                Trainee()->Form->Name());
        return Ask(Warning::SetNoBuffEffectTrainer, {"!!TRAINER_WARNING_NOBUFF", body},
            Bind(this, [](RosterSuperstarTrainerTileController& self) { self.ConfirmSet(/*knowsItIsUseless=*/true); }));
    }
    const auto done = [](RosterSuperstarTrainerTileController& self, bool success) {
        if (!success) return;
        self.Select(self.setTrainer());
        self.trainerCtrl->OnTrainerSet();
    };
    EntourageChange::Pay(nCost, Bind(this, [done](RosterSuperstarTrainerTileController& self) {
        EntourageChange::Send(self.Trainee(), self.m_Index, self.m_SelectedTrainer, Bind(&self, done));
    }));
}

void RosterSuperstarTrainerTileController::OnClickUnset()
{
    const Ptr<WrestlerItem> leaving = setTrainer();
    if (!leaving) return;
    List<std::string> lost;
    for (const Ptr<BuffData>& buff : EntouragePreview::BuffsOf({leaving})) lost.Add(" - " + buff->Desc);
    const std::string message =
        ReplaceAll(ReplaceAll(ZQXLocalization::Get("!!TRAINERS_UNSET_CONFIRM"), "<superstar>", leaving->Form->Name()), "<buffs>",
            JoinTexts(lost, "\n"));
    const auto done = [](RosterSuperstarTrainerTileController& self, bool success) {
        if (success) {
            self.Select(nullptr);
            self.trainerCtrl->OnTrainerSet();
        }
        Write(self.infoText, self.GetBoostText());
    };
    EntourageChange::Pay(leaving->Form->ContractBreakCost(),
        Bind(this,
            [done](RosterSuperstarTrainerTileController& self) {
                EntourageChange::Send(self.Trainee(), self.m_Index, nullptr, Bind(&self, done));
            }),
        message);
}

// ---- What the trainer does

std::string RosterSuperstarTrainerTileController::GetBoostText() const
{
    const BuffList buffs = m_SelectedTrainer ? EntouragePreview::BuffsOf({m_SelectedTrainer}) : BuffList();
    if (buffs.empty())
        return ZQXLocalization::Get(_entourageType == EntourageKind::Coach ? "!!COACH_NOT_SET_SINGLE" : "!!TRAINERS_NOT_SET_SINGLE");
    return buffs.Count() < 2 ? buffs[0]->Desc : buffs[0]->Desc + "\n" + buffs[1]->Desc;
}
void RosterSuperstarTrainerTileController::ShowBoostToolTip()
{
    Write(infoText, GetBoostText());
    PlayTween(ShowInfoTween);
}
void RosterSuperstarTrainerTileController::HideBoostToolTip() { PlayTween(HideInfoTween); }
