#pragma once
#include "engine/core/Ptr.h"
#include "engine/core/Task.h"
#include "engine/core/Value.h"

#include <string>

class BatchBuilderService;
class HalcyonCollectorRestApi;

// This installation's own id, made on the device.
std::string FindClientId();

// What the collector hears of the device: once with the registration, once as an event.
Value GetStandardProperties();

// Has the collector name the device, at each start. What could not be sent before leaves then.
Task<> RegisterDevice(Ptr<HalcyonCollectorRestApi> collector, Ptr<BatchBuilderService> builder, std::string clientId);
