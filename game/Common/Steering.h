#pragma once

/// Whether the player walks or turns the view now: with keys, a game pad or the sticks on the screen.
bool IsSteering();
