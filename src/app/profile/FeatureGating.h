#pragma once
#include "engine/core/Enum.h"

// Features that open at a league level of their own.
ENUM(FeatureGating, None = 0, FreeBag, DailyMission, Chat, DailyShowdown, Entourage, Faction, FactionChat, FactionHeal, FactionLockbox,
    FactionExpedition, FactionFeud, Props, Perks, LORBE, Titles, Gear, LOShowdown, LOBlitz, LeagueTriggerRBE, LeagueTriggerLTT,
    LeagueLevelToPlayTutorial, MomentPoster, StipulationTour, AutoPlay, SpeedUp)
