#include "battle/fight/AnimationEventData.h"

TABLE(AnimationEventDataManager, "db_AnimationEvent.json", TableFormat::OldJson)
COLUMNS(AnimationEventData)
{
    COLUMN("ID", ID)
    COLUMN("IDIndex", IDIndex)
    COLUMN("SoundIndex", SoundIndex)
    COLUMN("VFXIndex", VFXIndex)
    COLUMN("VFXBoneName", VFXBoneName)
    COLUMN("DamagePercent", DamagePercent)
    COLUMN("FacialAnim", FacialAnim)
    COLUMN("AnimFinished", AnimFinished)
    COLUMN("RopeFadeEnabled", RopeFadeEnabled)
    COLUMN("RopeFadeDisabled", RopeFadeDisabled)
    COLUMN("PropEnabled", PropEnabled)
    COLUMN("PropDisabled", PropDisabled)
    COLUMN("SuspendCamera", SuspendCamera)
    COLUMN("SkipAnim", SkipAnim)
    COLUMN("SkipRing", SkipRing)
}
