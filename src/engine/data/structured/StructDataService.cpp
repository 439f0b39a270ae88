#include "engine/data/structured/StructDataService.h"

#include "engine/app/AppSetting.h"
#include "engine/data/structured/FileService.h"
#include "engine/data/structured/JsonService.h"
#include "engine/data/structured/RealStockService.h"
#include "engine/data/structured/SoapService.h"
#include "engine/data/structured/StructDataManager.h"
#include "engine/data/structured/TextService.h"
#include "engine/data/structured/TransactionSocketService.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/RowScroll.h"
#include "engine/roles/StructDataWidgets.h"
#include "engine/widget/CAtom.h"
#include "foundation/io/Base64.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/text/URLEncoding.h"

#include <QRegularExpression>

namespace {

const QString g_cookieSeparator = QStringLiteral("-----p-e-l-l-m-o-o-r-----"); // between a body and its cookies
const QString g_wholeRequest = QStringLiteral("#전달해줄변수");                // the parameter that carries the body
const QString g_globalValue = QStringLiteral("전역정보");
const QString g_formContent = QStringLiteral("application/x-www-form-urlencoded");

} // namespace

VariantX StructDataService::execute(const StructDataManager *manager, const QString &structDataName)
{
    const StructDataObject *object = manager ? manager->findStructDataObject(structDataName) : nullptr;
    if (!object || !getDocument())
        return {};
    switch (object->service().serviceType) {
    case ExtFuncEnvInfo::TransactionSocket:
        TransactionSocketService(m_pDBMaster).sendToServer(*object);
        return {};
    case ExtFuncEnvInfo::RealStock: {
        const auto service = std::make_shared<RealStockService>(m_pDBMaster);
        m_retainedService = service;
        service->sendToServer(*object);
        return {};
    }
    default:
        return handleResult(executeStructDataQuery(*object), *object);
    }
}

QString StructDataService::makeString(const StructDataObject &)
{
    return "";
}

VariantX StructDataService::executeService(const StructDataObject &, const QVariant &)
{
    return {};
}

std::unique_ptr<StructDataService> StructDataService::makeService(int structType) const
{
    switch (structType) {
    case IStructDataNode::Json:
        return std::make_unique<JsonService>(m_pDBMaster);
    case IStructDataNode::Xml:
    case IStructDataNode::OtherXml:
        return std::make_unique<XmlService>(m_pDBMaster);
    case IStructDataNode::FormText:
        return std::make_unique<TextService>(m_pDBMaster);
    case IStructDataNode::Soap:
        return std::make_unique<SoapService>(m_pDBMaster);
    default:
        return nullptr;
    }
}

QVariant StructDataService::executeStructDataQuery(const StructDataObject &object)
{
    const ExtFuncEnvInfo &service = object.service();
    if (service.serviceType == ExtFuncEnvInfo::Sap)
        return executeSapService(object);
    if (service.authorization.compare("TWITTER", Qt::CaseInsensitive) == 0)
        return {}; // this program has no such login
    if (service.sendStructType == IStructDataNode::File)
        return FileService(m_pDBMaster).uploadImageFile(object);
    return executeWebService(object);
}

QVariant StructDataService::executeWebService(const StructDataObject &object)
{
    const ExtFuncEnvInfo &service = object.service();
    const QString parameters = makeRequestParameters(object);
    if (parameters.isNull())
        return {};
    WebRequest request;
    if (!isCalledDirectly(object)) {
        const bool isForm = service.sendStructType == IStructDataNode::FormText;
        request.method = "POST";
        request.address = getProxyAddress(object, parameters, isForm ? g_formContent : service.contentType);
        request.body = getRequestParameterObject(object) + g_cookieSeparator + getCookie(object);
    } else if (service.getServiceUrl().isEmpty()) {
        return {};
    } else if (service.requestType == ExtFuncEnvInfo::Get || service.requestType == ExtFuncEnvInfo::Post) {
        const bool isSoap = service.sendStructType == IStructDataNode::Soap;
        request = isSoap ? makeSoapRequest(object) : makeDirectRequest(object, parameters);
    } else {
        return {};
    }

    const bool isFile = service.receiveStructType == IStructDataNode::File;
    HttpLib http;
    const QVariant reply = http.sendRequest(request.method, URLEncoding::escapedAddress(request.address), request.body,
                                            isFile ? HttpLib::Bytes : HttpLib::Text, request.options);
    if (isFile && reply.isValid())
        bindingFileName(object, parseFileName(HttpLib::getResponseHeader(http.urlResponse(), "Content-Disposition")));
    return reply;
}

StructDataService::WebRequest StructDataService::makeDirectRequest(const StructDataObject &object,
                                                                   const QString &parameters) const
{
    const QString contentType = object.service().contentType;
    WebRequest request{.address = getRequestURL(object) + '?' + parameters};
    request.options.headerItems = makeHeaderItems(object);
    if (!contentType.isEmpty())
        request.options.contentType = contentType;
    if (object.service().requestType == ExtFuncEnvInfo::Get)
        return request;
    request.method = "POST";
    request.body = getRequestParameterObject(object);
    if (contentType.isEmpty())
        request.options.contentType = g_formContent;
    return request;
}

// A method is part of the address, with its parameters, or it stands in an envelope.
StructDataService::WebRequest StructDataService::makeSoapRequest(const StructDataObject &object) const
{
    const QString content = getRequestParameterObject(object);
    if (object.service().requestType == ExtFuncEnvInfo::Get)
        return {.address = SoapService::withoutDescription(getRequestURL(object)) + '?' + content};
    WebRequest request{"POST", SoapService::withoutDescription(object.service().getServiceUrl()), content};
    request.options.headerItems = makeHeaderItems(object);
    request.options.headerItems.append(
        {"SOAPAction", '"' + SoapService::getNamespace(object) + getServiceFunction(object) + '"'});
    return request;
}

QVariant StructDataService::executeSapService(const StructDataObject &object)
{
    const QString parameters = makeRequestParameters(object);
    const QString service = object.service().getServiceUrl();
    if (parameters.isNull() || service.isEmpty())
        return {};
    return HttpLib().post(URLEncoding::escapedAddress(service + "/ups/sapservice.do?" + parameters),
                          getRequestParameterObject(object), HttpLib::Text);
}

VariantX StructDataService::handleResult(const QVariant &reply, const StructDataObject &object)
{
    const int structType = object.service().receiveStructType;
    if (reply.typeId() != QMetaType::QString)
        return structType == IStructDataNode::File ? FileService(m_pDBMaster).executeService(object, reply)
                                                   : VariantX();
    const QString text = reply.toString();
    if (text.isEmpty())
        return {};
    const QStringList parts = text.split(g_cookieSeparator);
    VariantX result;
    if (const auto service = makeService(structType))
        result = service->executeService(object, parts.size() == 2 ? parts[0] : text);
    handleCookieResult(parts.size() == 2 ? parts[1] : "", object);
    return result;
}

QString StructDataService::makeRequestParameters(const StructDataObject &object) const
{
    QStringList parameters;
    for (const auto &[name, value] : object.requestDataList()) {
        const QString wanted = StringLib::trimAll(value);
        if (wanted.isEmpty())
            continue;
        const QString text = parameterValue(object, wanted);
        if (text.isNull()) {
            VxLog::error(QStringLiteral("%1 is not called: its character set lacks letters of the parameter %2")
                             .arg(object.name(), name));
            return {};
        }
        parameters.append(StringLib::trimAll(name) + '=' + text);
    }
    if (object.service().serviceType == ExtFuncEnvInfo::Sap)
        parameters.append("rfc=" + URLEncoding::queryValue(getServiceFunction(object)));
    return parameters.isEmpty() ? "" : parameters.join(u'&');
}

QString StructDataService::parameterValue(const StructDataObject &object, const QString &value) const
{
    if (value == g_wholeRequest) {
        const bool isKorean = object.service().encodingString.compare("EUC-KR", Qt::CaseInsensitive) == 0;
        return URLEncoding::urlEncodeUsingEncoding(getRequestParameterObject(object),
                                                   isKorean ? TextEncoding::EucKr : TextEncoding::Utf8);
    }
    if (isVariable(value))
        return urlEncoded(getRequestParameterValue(value.mid(1)));
    if (value.startsWith(g_globalValue))
        return urlEncoded(getRequestParameterGlobalValue(value.section(u'.', -1)));
    if (value.startsWith(u'_'))
        return urlEncoded(getRequestParameterFieldValue(value.mid(1)));
    return value;
}

QString StructDataService::urlEncoded(const QString &text)
{
    return URLEncoding::urlEncodeUsingEncoding(text, TextEncoding::Utf8);
}

QString StructDataService::getServiceFunction(const StructDataObject &object) const
{
    return resolved(object.serviceFunction());
}

QString StructDataService::getRequestURL(const StructDataObject &object) const
{
    const QString function = isVariable(object.serviceFunction())
                                 ? URLEncoding::escaped(getServiceFunction(object), "-._~!$'()*,:@/")
                                 : object.serviceFunction();
    return object.service().getServiceUrl() + (function.startsWith(u'/') ? "" : "/") + function;
}

bool StructDataService::isCalledDirectly(const StructDataObject &object) const
{
    return object.service().openAPI || getServerUri().isEmpty();
}

QString StructDataService::getServerUri() const
{
    const AppSetting *setting = getDocument() ? getDocument()->appSetting() : nullptr;
    return setting ? setting->serverUri() : "";
}

QString StructDataService::getProxyAddress(const StructDataObject &object, const QString &parameters,
                                           const QString &contentType) const
{
    const auto value = [](const QString &text) { return URLEncoding::queryValue(text); };
    return getServerUri() + "/ups/ws.do?_l=y&_rn=" + value(object.regNum()) +
           "&_sub=" + value(getServiceFunction(object)) + "&_p=" + value(Base64::base64String(parameters.toUtf8())) +
           "&_ct=" + value(contentType) + "&_cs=";
}

QString StructDataService::getRequestParameterObject(const StructDataObject &object) const
{
    const auto service = makeService(object.service().sendStructType);
    return service ? service->makeString(object) : "";
}

StructDataService::Entries StructDataService::makeHeaderItems(const StructDataObject &object) const
{
    Entries headers = object.service().headerItems;
    for (auto &[name, value] : headers) {
        value = resolved(value);
        if (value.endsWith(u'\n'))
            value.chop(1);
    }
    return headers;
}

QString StructDataService::getCookie(const StructDataObject &object) const
{
    QString cookies = "";
    for (const auto &[name, value] : object.sendCookieList()) {
        const QString wanted = StringLib::trimAll(value);
        if (wanted.isEmpty())
            continue;
        QString text = resolved(wanted);
        if (isVariable(wanted))
            text.replace(u';', "%3B"); // which would begin another cookie
        cookies += StringLib::trimAll(name) + '=' + text + ';';
    }
    return cookies;
}

void StructDataService::handleCookieResult(const QString &cookies, const StructDataObject &object)
{
    QHash<QString, QString> values;
    for (const QString &piece : cookies.split(u';')) {
        const qsizetype equals = piece.indexOf(u'=');
        if (equals > 0)
            values[piece.left(equals)] = piece.mid(equals + 1);
    }
    for (const auto &[name, target] : object.receiveCookieList())
        bindText(values.value(StringLib::trimAll(name), ""), StringLib::trimAll(target), -1);
}

// "attachment; filename="a.pdf"; size=10" gives a.pdf.
QString StructDataService::parseFileName(const QString &contentDisposition)
{
    static const QRegularExpression s_name("filename[^=]*=\\s*(?:\"([^\"]*)\"|([^;]*))",
                                           QRegularExpression::CaseInsensitiveOption);
    const QRegularExpressionMatch match = s_name.match(contentDisposition);
    if (!match.hasMatch())
        return {};
    QString name = match.hasCaptured(2) ? match.captured(2) : match.captured(1);
    if (name.startsWith("UTF-8''", Qt::CaseInsensitive))
        name.remove(0, 7);
    const QString decoded = StringLib::stringByRemovingPercentEncoding(name);
    if (!decoded.isNull())
        name = decoded;
    name = StringLib::trimAll(name.replace(u'\\', u'/').section(u'/', -1));
    return FileLib::isPlainName(name) ? name : QString();
}

void StructDataService::bindingFileName(const StructDataObject &object, const QString &fileName) const
{
    for (const auto &node : object.receiveStructDataList())
        if (auto *file = fileName.isNull() ? nullptr : findFile(*node))
            file->setFileName(fileName);
}

StructDataFile *StructDataService::findFile(const IStructDataNode &node) const
{
    const QString &variable = node.getVariable();
    return isVariable(variable) ? dynamic_cast<StructDataFile *>(atomInSelectedRow(findAtom(variable.mid(1))))
                                : nullptr;
}
