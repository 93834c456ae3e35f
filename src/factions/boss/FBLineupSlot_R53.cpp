// The places of the boss lineup.
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "factions/boss/FBLineupController_R53.h"
#include "factions/boss/FBLineupManager_R53.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/boss/lobby/LobbySuperstar.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "pvp/HealModalsScript.h"
#include "superstars/mentors/MentorSlotPrematchScreen_R49.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(FBLineupSlot_R53)
{
    FIELDS(emptyPart, setPart, lockPart, styleText, nameText, styleIcon, superstarLook, rarityStars)
    OPTIONAL_FIELDS(mentorSlotUI, mysteryPortrait)
    BUTTONS(OnClick, OnClickLockIcon)
}

void FBLineupSlot_R53::Init(int index, const Ref<FBLineupController_R53>& screen)
{
    lineupControllerR53 = screen;
    subClass = FBLineupManager_R53::GetSubClassFromSlotIndex(index);
    Write(styleText, StyleName());
    if (const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance()) {
        if (const Ptr<Sprite> icon = sprites->GetWrestlerStyleSprite(int(subClass))) styleIcon->SetSprite(icon);
        const GenderType gender = screen->GetBossGender() == GenderType::Female ? GenderType::Female : GenderType::Male;
        if (mysteryPortrait) mysteryPortrait->SetSprite(sprites->GetMysteryWrestlerPortraitBigSprite(gender));
    }
    Clear();
    SetupWrestler();
}

std::string FBLineupSlot_R53::StyleName() const { return ZQXLocalization::Get("!!CLASS_" + ToUpper(NameOf(subClass))); }

void FBLineupSlot_R53::Clear()
{
    slotState = State::NotSet;
    wrestlerItem = nullptr;
    Switch(emptyPart, true);
    Switch(setPart, false);
    lineupControllerR53->UpdateSaveButton();
}

// Who has been knocked out leaves his place until he is well again.
void FBLineupSlot_R53::SetupWrestler()
{
    const Ptr<WrestlerItem> superstar = FBLineupManager_R53::Instance()->GetWrestlerBySubClass(subClass);
    if (superstar && !superstar->IsInjured()) Place(superstar);
}

void FBLineupSlot_R53::Place(const Ptr<WrestlerItem>& superstar)
{
    skipHealthCheck = true;
    SetWrestler(superstar);
    skipHealthCheck = false;
}

void FBLineupSlot_R53::SetWrestler(const Ptr<WrestlerItem>& superstar)
{
    if (!superstar || !superstar->Form || !superstar->Form->SSGroup()) return;
    if (!skipHealthCheck && superstar->GetTimeUntilFullHealth() > 0) {
        StartRoutine(OpenHealthModalCo(superstar));
        return;
    }
    slotState = State::Set;
    wrestlerItem = superstar;
    Switch(emptyPart, false);
    Switch(setPart, true);
    UpdateWrestlerInfo();
    lineupControllerR53->UpdateSaveButton();
}

void FBLineupSlot_R53::UpdateWreslter()
{
    if (slotState == State::NotSet) return SetupWrestler();
    if (const Ptr<WrestlerItem> now = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(wrestlerItem->Form->GroupID()))
        wrestlerItem = now;
    if (wrestlerItem->IsInjured()) Clear();
    else UpdateWrestlerInfo();
}

void FBLineupSlot_R53::UpdateWrestlerInfo()
{
    superstarLook->Populate(*wrestlerItem);
    Write(nameText, ZQXLocalization::Get(wrestlerItem->Form->Name()));
    WrestlerTileScript::SetRarityStars(wrestlerItem, rarityStars);
    Switch(lockPart, wrestlerItem->InFactionBossLobby);
    if (!mentorSlotUI) return;
    mentorSlotUI->baseWrestlerItem = wrestlerItem;
    mentorSlotUI->UpdateUI(wrestlerItem, {wrestlerItem});
}

// The best comes first, the earlier one of two equals.
void FBLineupSlot_R53::AutoFill(List<Ptr<WrestlerItem>>& hurt)
{
    if (wrestlerItem && wrestlerItem->InFactionBossLobby) return;
    Ptr<WrestlerItem> best;
    for (const Ptr<WrestlerItem>& superstar : PlayerInfoScript::Resources().Wrestlers)
        if (superstar->GetSSSubClass() == subClass && (!best || superstar->Talent() > best->Talent())) best = superstar;
    if (best && best->GetTimeUntilFullHealth() > 0) hurt.Add(best);
    else SetWrestler(best);
}

void FBLineupSlot_R53::SelectWrestler()
{
    const Callback<Ptr<WrestlerItem>> choose = Bind(this, &FBLineupSlot_R53::SetWrestler);
    FBLobbyUI_R53::Enter("frontEnd_roster_default",
        New<ScreenInfo>(ScreenInfo{{"IsFactionBossLineUpSetup", true}, {"Mode", std::string("WrestlerSelect")}, {"SubClass", int(subClass)},
            {"genderRequire", lineupControllerR53->GetBossGender()}, {"wrestlerSelector", choose}}));
}

void FBLineupSlot_R53::OnClick()
{
    if (slotState == State::NotSet) SelectWrestler();
    else if (!wrestlerItem->InFactionBossLobby) lineupControllerR53->ShowManagetWidget(this);
    else OnClickLockIcon();
}
void FBLineupSlot_R53::OnClickLockIcon()
{
    UIToolTipController::Instance()->Show(lockPart, {}, ZQXLocalization::Get("!!R53_LINEUP_LOCK_SS_INFO"));
}

// The roster lies above until the choice is made.
Routine FBLineupSlot_R53::OpenHealthModalCo(Ptr<WrestlerItem> superstar)
{
    while (UIManager::Instance()->TopScreen() != Ref<UIScreen>(lineupControllerR53)) co_await NextFrame();
    HealModalsScript::HealFirst({superstar}, /*isFightCard=*/true, Bind(this, [superstar](FBLineupSlot_R53& self) {
        self.Place(superstar); // his record may take a moment
    }));
}
