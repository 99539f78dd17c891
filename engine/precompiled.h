// Precompiled header with what nearly every file includes. Changing any of it recompiles everything.
#pragma once

#include <algorithm>
#include <cmath>
#include <coroutine>
#include <functional>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/object/event.h"
#include "engine/object/fields.h"
