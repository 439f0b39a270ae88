#include "store/market/Enrolment.h"

#include "foundation/text/URLEncoding.h"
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
    return labels << "기타";
}

void Enrolment::idCheck(PageLoad &load, const MarketManager &market, const MarketManager::Answer &answer)
{
    if (email.isEmpty())
        answer({"N|이메일을 입력해야 합니다"});
    else if (email.count('@') != 1 || email.section('@', 1).count('.') != 1)
        answer({"N|이메일 형식이 맞지 않습니다"});
    else
        market.userIDCheck(load, email, [this, answer](const MarketReply &reply) {
            isIdChecked |= reply.isYes();
            answer(reply);
        });
}

QString Enrolment::firstFault() const
{
    const std::pair<bool, const char *> faults[] = {
        {!isIdChecked, "이메일 중복 확인을 해야 합니다"},
        {email.isEmpty(), "이메일을 입력하세요"},
        {password.isEmpty(), "비밀번호를 입력하세요"},
        {password.size() < 6, "비밀번호는 6자리 이상 입력해야 합니다"},
        {rePassword.isEmpty(), "비밀번호를 한번 더 입력하세요"},
        {password != rePassword, "비밀번호가 맞지 않습니다"},
        {name.isEmpty(), "이름을 입력하세요"},
        {tel2.isEmpty() || tel3.isEmpty(), "전화번호를 입력하세요"},
    };
    for (const auto &[holds, message] : faults) {
        if (holds)
            return message;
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
