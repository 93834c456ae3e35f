#pragma once
#include "data/DataManager.h"

// Tables that stand in the zip once for each difficulty: "db_Quest.bin", "db_Quest_1.bin", "db_Quest_2.bin".
//
//     DIFFICULTY_TABLE_MANAGERS(SurvivalMatchDataManager, SurvivalMatchData)               // in the header; semicolon-free
//     DIFFICULTY_TABLES(62, SurvivalMatchDataManager, "db_SurvivalMatch", SurvivalMatchFlatBuffer, QuestID)   // with FlatTable.h
//
//     SurvivalMatchDataManager::GetDataWithDifficulty(quest, PlayerInfoScript::Player().GameDifficulty)
#define DIFFICULTY_TABLE_MANAGERS(Manager, Row) \
    class Manager : public DataManager<Row> { \
        BINARY_TABLE_MANAGER(Manager) \
    public: \
        /* None when that difficulty has no such row, or when there is no such difficulty. */ \
        static Ptr<Row> GetDataWithDifficulty(std::string_view id, int difficulty); \
    }; \
    class Manager##_1 : public Manager { \
        BINARY_TABLE_MANAGER(Manager##_1) \
    }; \
    class Manager##_2 : public Manager { \
        BINARY_TABLE_MANAGER(Manager##_2) \
    };

#define DIFFICULTY_TABLES(place, Manager, file, Root, Key) \
    FLAT_TABLE(place, Manager, file ".bin", Root, Key) \
    FLAT_TABLE(place + 1, Manager##_1, file "_1.bin", Root, Key) \
    FLAT_TABLE(place + 2, Manager##_2, file "_2.bin", Root, Key) \
    Ptr<Manager::Row> Manager::GetDataWithDifficulty(std::string_view id, int difficulty) \
    { \
        switch (difficulty) { \
        case 0: return Manager::Instance().GetData(id); \
        case 1: return Manager##_1::Instance().GetData(id); \
        case 2: return Manager##_2::Instance().GetData(id); \
        default: return nullptr; \
        } \
    }
