#pragma once

#include "engine/data/structured/StructDataService.h"

// Sends the fields of a web form and takes a reply as it stands.
class TextService : public StructDataService
{
public:
    using StructDataService::StructDataService;

protected:
    QString makeString(const StructDataObject &object) override;
    VariantX executeService(const StructDataObject &object, const QVariant &reply) override;
};
