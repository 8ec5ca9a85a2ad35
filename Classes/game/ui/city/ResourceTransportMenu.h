#pragma once

// Sending resources from one own city to another.
class ResourceTransportMenu {
public:
    void DoSelectCity();
    void OnSuccess();
    void OnLabelChanged();
};
