#include "gacha/boxes/progress/SBGLevelUpBonusEntry.h"

#include "core/OptionalFields.h"
#include "engine/audio/AudioClip.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/SBGBoostData.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(SBGLevelUpBonusEntry)
{
    FIELDS(boostIcon, boostValue, boostDesc, showTween)
    OPTIONAL_FIELDS(showItemAudio)
    OPERATIONS(PlayShowItemSFX)
}

void SBGLevelUpBonusEntry::Populate(const std::string& boostID)
{
    const Ptr<SBGBoostData> boost = SBGBoostDataManager::Instance().GetData(boostID);
    if (!boost) return;
    boost->LoadBoostIcon(boostIcon, boostValue);
    Write(boostDesc, boost->GetDesc());
    PlayTween(showTween);
}

void SBGLevelUpBonusEntry::PlayShowItemSFX() { PlaySound(showItemAudio); }
