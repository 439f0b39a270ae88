#include "engine/data/structured/SoapService.h"

#include "engine/data/structured/StructDataObject.h"
#include "foundation/text/StringLib.h"

#include <QUrl>

QString SoapService::withoutDescription(const QString &address)
{
    return QString(address).remove("?WSDL", Qt::CaseInsensitive);
}

QString SoapService::getNamespace(const StructDataObject &object)
{
    return "http://" + QUrl(object.service().getServiceUrl()).host() + '/';
}

QString SoapService::makeString(const StructDataObject &object)
{
    if (object.service().requestType == ExtFuncEnvInfo::Post)
        return makeSoapString(object);
    QStringList parameters;
    for (const auto &[name, value] : object.requestDataList())
        parameters.append(name + '=' + urlEncoded(resolved(value)));
    return parameters.isEmpty() ? "" : parameters.join(u'&');
}

QString SoapService::makeSoapString(const StructDataObject &object) const
{
    const QString method = StringLib::stringWithXmlSafe(getServiceFunction(object));
    QString parameters;
    for (const auto &[name, value] : object.requestDataList()) {
        const QString text = isVariable(value) ? StringLib::stringWithXmlSafe(resolved(value)) : value;
        parameters += '<' + name + '>' + text + "</" + name + '>';
    }
    return "<?xml version=\"1.0\" encoding=\"utf-8\"?>"
           "<soap:Envelope xmlns:xsi=\"http://www.w3.org/2001/XMLSchema-instance\""
           " xmlns:xsd=\"http://www.w3.org/2001/XMLSchema\""
           " xmlns:soap=\"http://schemas.xmlsoap.org/soap/envelope/\"><soap:Body><" +
           method + " xmlns=\"" + getNamespace(object) + "\">" + parameters + "</" + method +
           "></soap:Body></soap:Envelope>";
}

VariantX SoapService::executeService(const StructDataObject &object, const QVariant &reply)
{
    QString text = reply.toString();
    const QString tag = getServiceFunction(object) + "Result";
    const qsizetype first = text.indexOf(tag);
    const qsizetype last = text.lastIndexOf(tag);
    if (first > 0 && first < last) { // what the method answers, out of its envelope
        const qsizetype begin = text.lastIndexOf(u'<', first);
        const qsizetype end = text.indexOf(u'>', last);
        text = begin < 0 || end < 0 ? "" : text.mid(begin, end + 1 - begin);
    } else if (text.endsWith("</string>")) { // a document that was sent as a text
        text.remove("</string>");
        const qsizetype string = text.indexOf("<string");
        const qsizetype end = string < 0 ? -1 : text.indexOf(u'>', string);
        text = text.mid(end + 1);
    }
    return XmlService::executeService(object, text);
}
