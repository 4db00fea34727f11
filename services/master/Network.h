#pragma once

#include "engine/Prelude.h"

/// Whether the game is online: the machine has a connection, and the last probe was answered.
struct Network {
    static bool HasConnection();
    /// Asks again and again, without end; the master package runs it.
    static Routine CheckConnectionRoutine();

private:
    static inline bool hasConnection = true;
};
