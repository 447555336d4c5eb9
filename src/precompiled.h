// Headers that nearly every file includes, compiled once. Each must be cheap to have: <string>, <memory>, <thread> and
// their like cost every file time, even precompiled.
#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <cstddef>
#include <cstdint>
#include <cstdio>
#include <cstring>
#include <functional>
#include <optional>
#include <span>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "guest/guest.h"
