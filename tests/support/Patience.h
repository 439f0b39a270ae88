#pragma once

// Milliseconds that a busy machine may need for what comes in real time.
constexpr int kPatience = 60'000;
