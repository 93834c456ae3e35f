#include "gacha/boxes/pull/SBGPullRoomAnimationEventController.h"

#include "gacha/boxes/SBGPullRoomController.h"

DESCRIBE(SBGPullRoomAnimationEventController)
{
    FIELDS(sbgPullRoom)
    OPERATIONS(ShowPullRoomCards, BeginCardFlight, EndCardFlight, PlayCardDrawingSound, EnableCardFaces)
}

void SBGPullRoomAnimationEventController::ShowPullRoomCards()
{
    sbgPullRoom->ActivePullRoomCards(true);
    sbgPullRoom->EnableMotionBlur(false);
}

void SBGPullRoomAnimationEventController::BeginCardFlight() { sbgPullRoom->EnableMotionBlur(true); }
void SBGPullRoomAnimationEventController::EndCardFlight() { sbgPullRoom->EnableMotionBlur(false); }

void SBGPullRoomAnimationEventController::PlayCardDrawingSound() { sbgPullRoom->PlayCardDrawingSound(); }
void SBGPullRoomAnimationEventController::EnableCardFaces() { sbgPullRoom->ShowChosenFaces(); }
