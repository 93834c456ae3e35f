#include "store/vip/VipClaimPopupController_r25.h"

#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "net/RequestBuilder.h"
#include "store/vip/VipRequests.h"
#include "tutorial/TutorialController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(VipClaimPopupController_r25)
{
    TEMPLATE("Prefabs/frontEnd_vip_claim_vip_point");
    FIELDS(vipPointLabel)
    BUTTONS(Claim)
}

void VipClaimPopupController_r25::Setup()
{
    Write(vipPointLabel, Grouped(SpindleSessionManager::Instance()->SCSUserAttributes->VIPInitPoint));
}

void VipClaimPopupController_r25::Claim()
{
    const auto setShowing = [](bool showing) {
        if (TutorialController::HasInstance()) TutorialController::Instance()->isShowingClaimVipPoinPopup = showing;
    };
    setShowing(true);
    const Ptr<TFServerOp> claim = Multiplayer::ClaimInitVipPoint(nullptr, std::exchange(isRetry, false));
    claim->IfLost([setShowing](bool) { setShowing(false); });
    Multiplayer::ExecuteWithBlocking(claim);
    CloseScreen();
}
