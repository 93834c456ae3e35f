#pragma once
#include "data/DataManager.h"

// What a moment of a clip sets off. Clips ask by the row's place in the table.
class AnimationEventData {
public:
    std::string ID;
    int IDIndex = -1; // the kind; below 0 the row does nothing
    int SoundIndex = -1, VFXIndex = -1;
    std::string VFXBoneName; // part of the model where effect and labels appear
    float DamagePercent = 0; // of the current hit
    std::string FacialAnim;
    bool AnimFinished = false; // the rest of the clip may be left out
    bool RopeFadeEnabled = false, RopeFadeDisabled = false;
    bool PropEnabled = false, PropDisabled = false;
    bool SuspendCamera = false, SkipAnim = false, SkipRing = false;
    void Populate(const Record& record);
};
class AnimationEventDataManager : public DataManager<AnimationEventData> {
    TABLE_MANAGER(AnimationEventDataManager)
};
