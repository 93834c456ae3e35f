#include "superstars/moves/MoveCardPopupController.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/moves/MoveTileScript.h"
#include "superstars/rows/AbilityData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(MoveCardPopupController)
{
    SCENE("FrontEndScene");
    TEMPLATE("Prefabs/Moves/Prompt");
    FIELDS(ShowTween, HideTween, MoveName, MoveDescription, MoveLevel, MoveCost, YesButtonLabel, NoButtonLabel, MoveColor, MoveTileTemplate,
        TargetCardParent)
    OPTIONAL_FIELDS(YesButton, NoButton)
    BUTTONS(OnClickYes, OnClickNo)
}

void MoveCardPopupController::ShowPrompt(const AbilityItem& move, Callback<> yes, Callback<> no, PopupPriority priority)
{
    ShowPrompt(move, std::move(yes), std::move(no), priority, ZQXLocalization::Get("!!YES"), ZQXLocalization::Get("!!NO"));
}

void MoveCardPopupController::ShowPrompt(
    const AbilityItem& move, Callback<> yes, Callback<> no, PopupPriority priority, const std::string& yesLabel, const std::string& noLabel)
{
    if (mCurrentPriority >= priority || !move.Form) return;
    mCurrentPriority = priority;
    mYesCallback = std::move(yes);
    mNoCallback = std::move(no);

    const Ptr<WrestlerItem> owner = PlayerInfoScript::Resources().GetCurrentWrestler();
    const auto next = New<AbilityItem>(move.Form, /*passive=*/false, /*consumable=*/false);
    next->SetAbilityLevel(move.StoredLevel() + 1);
    Write(MoveName, move.Form->Name());
    Write(MoveCost, Grouped(owner ? MoveTileScript::CostFor(*owner, *next) : next->Cost1()));
    Write(MoveLevel, Grouped(next->StoredLevel()));
    if (MoveColor) MoveColor->SetColor(move.Form->GetGemColor());
    Write(MoveDescription, next->GetParsedDescription());
    if (!m_card && MoveTileTemplate && TargetCardParent)
        m_card = Instantiate(MoveTileTemplate, TargetCardParent)->GetComponent<MoveTileScript>();
    if (m_card) {
        m_card->Wrestler = owner;
        m_card->CardType = MoveCardType::DisplayOnly;
        m_card->Populate(next);
    }
    Write(YesButtonLabel, yesLabel);
    Write(NoButtonLabel, noLabel);
    Switch(YesButton, true);
    Switch(NoButton, true);
    PlayTween(ShowTween);
}

void MoveCardPopupController::Answer(Callback<>& callback)
{
    const Callback<> chosen = std::exchange(callback, nullptr);
    mYesCallback = mNoCallback = nullptr;
    mCurrentPriority = PopupPriority::None; // the answer may ask the next question
    PlayTween(HideTween);
    chosen();
}
