#pragma once
#include "engine/core/Enum.h"

// How it ended when the player founded, joined or asked to join a faction, or changed a role in it.
ENUM(AllianceProcessResult, SuccessJoin = 0, SuccessCreate, SuccessJoinAlliance, SuccessRequestJoin, SuccessPlayerFactionInfo, Error,
    ErrorCreateAlreadyExists, ErrorRequestJoin, ErrorFactionIsRequestOnly, ErrorFactionIsFull, ErrorPermissionDenyed, ErrorFactionRankFull,
    ErrorFactionNotFound)
