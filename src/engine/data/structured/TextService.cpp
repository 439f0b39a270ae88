#include "engine/data/structured/TextService.h"

#include "engine/data/structured/StructDataObject.h"

QString TextService::makeString(const StructDataObject &object)
{
    QStringList fields;
    for (const auto &node : object.sendStructDataList()) {
        const QString &variable = node->getVariable();
        const QString text = isVariable(variable) ? resolved(variable) : QString(variable).replace(u'"', "\\\"");
        fields.append(node->getKey() + '=' + urlEncoded(text));
    }
    return fields.isEmpty() ? "" : fields.join(u'&');
}

VariantX TextService::executeService(const StructDataObject &object, const QVariant &reply)
{
    const QString text = reply.toString();
    for (const auto &node : object.receiveStructDataList())
        bindText(text, node->getVariable(), -1);
    applyBrowseAtomValue();
    return text;
}
