#pragma once
#include "app/Arguments.h"

/// Runs the game, in a window or without one, until somebody quits or the run's end is reached. Answers the exit code.
int RunProgram(const Arguments& arguments);
