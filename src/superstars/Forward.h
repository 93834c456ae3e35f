#pragma once
#include "engine/core/Forward.h"

// The names that headers about superstars need; the full types are in the files of these names.
class AbilityData;
class AbilityItem;
class BadgeItem;
class BuffData;
class CurrencyData;
class EraAndStableData;
class PosterData;
class SSGroupData;
class SkinData;
class SkinVisualData;
class Trainer;
class TriggerScriptData;
class WrestlerData;
class WrestlerItem;
class XPLevelData;
class XPTableData;
using BuffList = List<Ptr<BuffData>>;
enum class AbilityType : int;
enum class EntourageKind : int;
enum class GemModifier : int;
enum class GemType : int;
enum class GenderType : int;
enum class MomentPosterGameMode : int;
enum class SuperstarStyleType : int;
enum class WrestlerStat : int;
enum class WrestlerTier : int;
