#pragma once
#include "engine/core/Value.h"

#include <string>

// What a change of the player's holdings means: whether he earns or spends, what has happened, and the part of the game that it
// belongs to. Two tables in the source tell that for each kind of change.
struct GTI {
    static constexpr std::string_view TRANSACTION_SUB_TYPE_SHARD_CONVERSION = "shard_conversion";

    GTI() = default;
    explicit GTI(const Value& record); // of the server
    GTI(std::string_view type, std::string_view description, const std::string& id);
    // The words of the finished report say it better than those with which the change began.
    void Reclassify(std::string_view type, std::string_view description, const std::string& id);

    std::string transactionSubtype, referenceType, referenceSubtype, transactionId, transactionType, referenceId;
};
