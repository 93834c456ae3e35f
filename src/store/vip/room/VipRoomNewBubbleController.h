#pragma once
#include "engine/core/List.h"
#include "store/vip/room/VipRoomBubbleController.h"

// A bubble of the VIP room that goes once its corner has been seen. The two at the edges tell that there is more behind them.
class VipRoomNewBubbleController : public VipRoomBubbleController {
    COMPONENT(VipRoomNewBubbleController, VipRoomBubbleController)
public:
    void AddNewBubble(VIPFunctionType type);
    void RemoveNewBubble(VIPFunctionType type);

    void UpdateData() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFirstFrame() override;
    void OnFrame() override;

    List<VIPFunctionType> listNewBubble; // at an edge: the corners that wait to be seen

protected:
    void UpdateBubbleDirection() override;

private:
    void CountAsSeen();

    static inline float limitLeft = 0, limitRight = 0; // what the player sees lies between them

    bool isStaticBubble = false; // stays at its corner
    bool isChecked = false;      // the player has seen it, and may scroll on
};
