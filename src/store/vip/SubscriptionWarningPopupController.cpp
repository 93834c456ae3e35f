#include "store/vip/SubscriptionWarningPopupController.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

void SubscriptionWarningPopupController::RemoveTrainerOfTrainee(const WrestlerItem& trainer, WrestlerItem& trainee)
{
    for (Ptr<Trainer>& place : trainee.Trainers)
        if (place && place->wrestlerID() == trainer.Form->ID) place = nullptr;
}

void SubscriptionWarningPopupController::RemoveJQVSFromTrainersOnClient()
{
    const List<Ptr<WrestlerItem>>& owned = PlayerInfoScript::Resources().Wrestlers;
    for (const Ptr<WrestlerItem>& lapsed : owned) {
        if (!lapsed->Form || !lapsed->Form->isJQVS() || lapsed->Form->CanBeAccessedByPlayer()) continue;
        List<Ptr<WrestlerItem>> trainees = lapsed->GetListTrainee();
        if (lapsed->traineeIds.empty())
            for (const Ptr<WrestlerItem>& other : owned)
                if (other->GetTrainerIDs().Contains(lapsed->Form->ID)) trainees.Add(other);
        for (const Ptr<WrestlerItem>& trainee : trainees) RemoveTrainerOfTrainee(*lapsed, *trainee);
        if (!trainees.empty()) lapsed->ForgetTrainees();
    }
}
