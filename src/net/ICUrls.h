#pragma once

// Paths on the game server that features know by name. All others stand in the one builder that uses them.
struct ICUrls {
    static constexpr const char* GET_PLAYER_CASH_CONTRACT_INFO = "lk_cashcontract/get_player_contract_info/";
    static constexpr const char* START_CASH_CONTRACT = "lk_cashcontract/start_contract/";
    static constexpr const char* CLAIM_CASH_CONTRACT_REWARDS = "lk_cashcontract/claim_contract_rewards/";
    // The game never asks for these; their messages come inside other replies.
    static constexpr const char* EXPEDITE_CASH_CONTRACT_TIME = "lk_cashcontract/expedite_contract_time/";
    static constexpr const char* FINISH_CASH_CONTRACTS = "lk_cashcontract/finish_contracts/";
    static constexpr const char* DELETE_CASH_CONTRACTS = "lk_cashcontract/delete_contracts/";
};
