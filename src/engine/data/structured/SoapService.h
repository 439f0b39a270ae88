#pragma once

#include "engine/data/structured/XmlService.h"

// Calls the methods of SOAP services.
class SoapService : public XmlService
{
public:
    using XmlService::XmlService;

    static QString withoutDescription(const QString &address);   // without the part that asks what the service can do
    static QString getNamespace(const StructDataObject &object); // of its methods

protected:
    QString makeString(const StructDataObject &object) override;
    VariantX executeService(const StructDataObject &object, const QVariant &reply) override;

private:
    QString makeSoapString(const StructDataObject &object) const;
};
