#pragma once

class LocalServer;

// Sets the scene: Ada leads the Eagles, whose fifty places are all taken. They are allied with the Owls and
// at war with the Wolves, hold two famous cities, and have researched and fought.
void setUpBrigade(LocalServer& server);
