#include "store/market/Enrolment.h"

#include "foundation/text/URLEncoding.h"
#include "platform/io/Bundle.h"
#include "store/market/StoreCategory.h"

namespace {

QString escaped(const QString &text)
{
    return URLEncoding::urlEncodeUsingEncoding(text, TextEncoding::Utf8);
}

QString codeText(int code, int digits)
{
    return code == 0 ? QString() : QString::number(code).rightJustified(digits, '0');
}

} // namespace

QStringList Enrolment::prefixes()
{
    return {"010  ", "011  ", "016  ", "017  ", "019  "};
}

QStringList Enrolment::carriers()
{
    return {"SKT  ", "KT  ", "U+  "};
}

QStringList Enrolment::interests()
{
    QStringList labels;
    for (int code = 1; code < OtherInterest; ++code)
        labels << StoreCategory::getCategoryString(code);
    return labels << plat::Bundle::text("Others");
}

void Enrolment::idCheck(PageLoad &load, const MarketManager &market, const MarketManager::Answer &answer)
{
    if (email.isEmpty())
        answer({"N|" + plat::Bundle::text("E-mail needed")});
    else if (email.count('@') != 1 || email.section('@', 1).count('.') != 1)
        answer({"N|" + plat::Bundle::text("No e-mail address")});
    else
        market.userIDCheck(load, email, [this, answer](const MarketReply &reply) {
            isIdChecked |= reply.isYes();
            answer(reply);
        });
}

QString Enrolment::firstFault() const
{
    const std::pair<bool, const char *> faults[] = {
        {!isIdChecked, "E-mail not checked"},
        {email.isEmpty(), "Enter e-mail"},
        {password.isEmpty(), "Enter password"},
        {password.size() < 6, "Password too short"},
        {rePassword.isEmpty(), "Repeat password"},
        {password != rePassword, "Passwords differ"},
        {name.isEmpty(), "Enter name"},
        {tel2.isEmpty() || tel3.isEmpty(), "Enter phone"},
    };
    for (const auto &[holds, message] : faults) {
        if (holds)
            return plat::Bundle::text(message);
    }
    return {};
}

void Enrolment::enroll(PageLoad &load, const MarketManager &market, const MarketManager::Answer &answer) const
{
    market.enrollUser(load,
                      {.loginId = email,
                       .password = password,
                       .escapedName = escaped(name),
                       .mobilePhone = QString(tel1).remove(' ') + '-' + tel2 + '-' + tel3,
                       .escapedCarrier = escaped(QString(carrier).remove(' ')),
                       .company = company,
                       .department = department,
                       .address = address,
                       .businessType = codeText(businessType, 2),
                       .job = codeText(job, 2),
                       .interest = codeText(interest, 1),
                       .otherInterest = otherInterest},
                      answer);
}
