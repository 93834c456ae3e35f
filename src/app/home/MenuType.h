#pragma once
#include "engine/core/Enum.h"

// Every place that a menu button or a link can lead to.
ENUM(MenuType, None, Home, FightModal, Roster, Poster, Gacha, Alliance, More, Stats, Moves, Train, Move_Upgrade, QuestLevelMenu, QuestMap,
    Prep, Chat, Store, News, Main, Poster_Info, PVPHub, PVPOffensiveSS, PVPMultiplayerMatchMaking, PVPLeaderboardReward, PVPLeaderboard,
    PVPTopPlayers, PVPMilestoneReward, PVPBattleLog, PVPDefensiveSS, PVELeague, PVEMap, PVEVSScreen, Wrestler_Evo, RosterTile, No_Alliance,
    Alliance_Search, Alliance_Create, Alliance_Main, Alliance_ChooseLogo, Alliance_ChooseBoost, Alliance_BottomMenu, Alliance_Roster,
    Alliance_BattleLog, Alliance_Chat, Alliance_Settings, Alliance_Top, WrestlerSelectBanner, Move_Upgrade_PvE, Move_Upgrade_PvP,
    PVPVSScreen, Roster_View, Poster_Detail, Sort_RosterInFullView, Sort_Poster, Sort_RosterInBanner, Facebook_Connect,
    Move_Upgrade_OffensiveSS, Move_Management, Move_Management_PvE, Move_Management_PvP, Move_Management_OffensiveSS,
    Move_Management_DefensiveSS, Move_Upgrade_DefensiveSS, Mailbox, Alliance_ChooseLogo_FromAllianceCreate, Alliance_Chat_InBottomMenu,
    Alliance_Chat_World_InBottomMenu, Alliance_Chat_Alliance_InBottomMenu, Alliance_Chat_Private_InBottomMenu,
    Alliance_Chat_Room_InBottomMenu, MailboxViewMessage, MailboxRewardEarned, PVECircuitSelect, PVECircuitSelect_Missions, PVETourSelect,
    PVETourSelect_Missions, PVECylinderMap, PVECylinderMap_Missions, Gacha_Result, PVEVSScreen_Mission, Move_Management_PvE_Mission,
    Move_Upgrade_PvE_Mission, Blocked_Users, PVECylinderMap_Mission_NoTour, PVEVSScreen_Mission_NoTour, Move_Management_PvE_Mission_NoTour,
    Move_Upgrade_PvE_Mission_NoTour, Roster_Default, Roster_SS, Roster_SS_Detail, Roster_Move_Default, Roster_Move_Equip,
    Roster_Move_Upgrade, Inventory, Missions, RBEEvent, RBEEvent_Detail, RBEEvent_Rewards, FightCard, FightCardHub, Promo_Redeem, BattleHub,
    Vip_Room, SBG_Main, FlagSlotMain, FlagMain, Invasion_BattleMapCityCylinder, Invasion_ArenaUI, Invasion_Map, Invasion_City,
    Invasion_Map_Node, PlayerProfile, FreeBag, RosterID, PVECircuitSelect_Missions_R34, BattleHub_R34, BattleHub_LTT_R34, BattleHub_GB_R34,
    LTTBook_R34, Events, Career, PVEBookSelect, LeagueHub, DailyMissions, RBELeaderboard, PvEChapterR46, NudgeInbox, PVPStore, FactionStore,
    StipulationStore, VipReward, AutoClaim, AllianceFocusArena, FactionBoss, MomentPosterInventory, MomentPosterBoostedSSInventory,
    Menu_Count)
