#pragma once

// Whether an order waits for its turn. Other answers that come meanwhile leave its mask up.
bool orderWaits();
