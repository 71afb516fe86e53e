namespace HoaDang.PracticeServers;

/// <summary>What the server says to players. The client's English texts translate it.</summary>
internal static class Texts
{
    public const string BadRequest = "Có lỗi rồi. Bạn thử lại nhé!";
    public const string ServerFault = BadRequest;
    public const string ComingSoon = "Tính năng sắp ra mắt. Mời bạn quay lại sau nhé!";
    public const string LoginFirst = "Bạn hãy đăng nhập trước nhé!";
    public const string LoggedInElsewhere = "Tài khoản của bạn vừa đăng nhập ở một thiết bị khác.";
    public const string NotEnoughMoney = "Bạn không đủ xu. Hãy chọn mức cược thấp hơn nhé!";
    public const string DoublingIsOver = "Lượt nhân đôi này đã kết thúc.";
    public const string NoStakeToDouble = "Bạn không còn đủ xu để nhân đôi tiền thắng này.";
    public const string CannotStore = "Ổ đĩa đã đầy hoặc bị khóa nên không lưu được số xu của bạn. Bạn dọn bớt ổ đĩa rồi thử lại nhé!";
    public const string FreshCoins = "Bạn đã hết xu. Hoa Đăng tặng bạn thêm xu để chơi tiếp!";

    public const string WrongLogin = "Tên đăng nhập hoặc mật khẩu không đúng!";
    public const string CaptchaNeeded = "Bạn nhập mã xác nhận rồi bấm Đăng nhập nhé!";
    public const string WrongCaptcha = "Mã xác nhận không đúng hoặc đã hết hạn!";
    public const string BadAccountName =
        "Tên đăng nhập phải có từ 5 đến 19 chữ cái, chữ số hoặc dấu gạch dưới và bắt đầu bằng chữ cái!";
    public const string AccountNameTaken = "Tên đăng nhập này đã có người dùng!";
    public const string NoPhoneNumber = "Tài khoản này chưa đăng ký số điện thoại nên không thể lấy lại mật khẩu!";
    public const string WrongPhoneNumber = "Tên đăng nhập hoặc số điện thoại không đúng!";
    public const string WrongCode = "Mã OTP không đúng hoặc đã hết hạn!";
    public const string WebLoginFailed = "Đăng nhập từ trang web không thành công. Bạn thử lại nhé!";

    public const string BadNickName = "Tên này không dùng được hoặc đã có người dùng. Bạn chọn tên khác nhé!";

    /// <summary>Asked before a player takes coins back from the hunt. Their answers are numbers, so nobody has to guess the words.</summary>
    public static readonly IReadOnlyList<(string Question, string Answer)> Questions =
    [
        ("Một tuần có mấy ngày? (nhập số)", "7"),
        ("Con trâu có mấy chân? (nhập số)", "4"),
        ("Một năm có mấy tháng? (nhập số)", "12"),
        ("Một bàn tay có mấy ngón? (nhập số)", "5"),
    ];

    public const string NoTurns = "Hôm nay bạn đã hết lượt quay. Ngày mai quay tiếp nhé!";

    public const string JackpotNews = "Chúc mừng {0} nổ hũ {1:N} xu tại {2}!";

    /// <summary>Where the lobby's banners are. Words are part of the pictures, so each language has its own.</summary>
    public const string Banners = "banners/";

    public static readonly IReadOnlyList<string> StandingNews =
    [
        "Chào mừng bạn đến với Hoa Đăng, đêm hội thả đèn trên dòng sông quê!",
        "Thần Đèn đã thức giấc: quay ngay, gom báu vật và rinh hũ lớn về nhà!",
        "Xu trong Hoa Đăng là xu chơi vui, không mua bán và không quy đổi.",
    ];

    public const string House = "Hoa Đăng";
    public const string WelcomeHeader = "Chào mừng bạn đến với đêm hội!";
    public const string WelcomeMail =
        "Hoa Đăng tặng bạn 5.000.000 xu để bắt đầu. Khi gần hết xu, bạn sẽ được tặng thêm. Chúc bạn chơi vui!";

    public const string JackpotMailHeader = "Chúc mừng bạn nổ hũ!";
    public const string JackpotMail = "Bạn vừa nổ hũ {0:N} xu tại {1}. Cả dòng sông cùng thắp đèn chúc mừng bạn!";
    public const string FirstGiftHeader = "Quà tân thủ của bạn";
    public const string FirstGiftMail = "Hoa Đăng gửi bạn giftcode {0}. Bấm Giftcode ở sảnh, nhập mã này rồi nhận xu nhé!";

    public const string GiftOfTheHouse = "Hoa Đăng tặng";
    public const string CoinsSent = "Chuyển xu";
    public const string CoinsReceived = "Nhận chuyển xu";
    public const string CardTopUp = "Nạp thẻ";
    public const string CardOrder = "Đổi thưởng";
    public const string GiftCode = "Giftcode";
    public const string IntoSafe = "Gửi vào két";
    public const string OutOfSafe = "Rút từ két";
    public const string VSaoExchanged = "Đổi VSao";
    public const string MonthlyGift = "Quà VIP tháng";

    public const string BadPhoneNumber = "Số điện thoại phải có 10 hoặc 11 chữ số và bắt đầu bằng số 0.";
    public const string PhoneNumberTaken = "Số điện thoại này đã đăng ký cho một tài khoản khác.";
    public const string NoPassword = "Tài khoản chơi ngay không có mật khẩu. Bạn hãy đăng ký một tài khoản nhé!";
    public const string WrongOldPassword = "Mật khẩu cũ không đúng!";
    public const string TooManyTries = "Bạn đã nhập sai mật khẩu quá nhiều lần. Hãy đăng nhập lại nhé!";
    public const string PasswordChanged = "Đổi mật khẩu thành công! Mời bạn đăng nhập lại.";
    public const string TooLittleForSafe = "Ví của bạn không đủ xu để gửi vào két.";
    public const string TooLittleInSafe = "Két sắt của bạn không đủ xu.";
    public const string UnknownGiftCode = "Giftcode này không đúng. Bạn kiểm tra lại nhé!";
    public const string UsedGiftCode = "Bạn đã dùng giftcode này rồi.";
    public const string GiftCodeTaken = "Chúc mừng! Bạn nhận được {0:N} xu từ giftcode.";
    public const string TooLittleVSao = "Số VSao không hợp lệ hoặc bạn không đủ VSao.";
    public const string NoMonthlyGift = "Tháng này bạn chưa có quà VIP hoặc đã nhận rồi.";

    public const string Period = "Từ {0} đến {1}";
    public const string Place = "Hạng {0}";
    public const string EventForAll = "Tất cả người chơi Hoa Đăng";
    public const string DayAwards = "Thưởng theo hạng mỗi ngày, gửi vào ví và báo trong hộp thư";
    public const string AwardMail = "Bạn đạt hạng {0} ngày {1} và nhận {2:N} xu. Chúc mừng bạn!";
    public const string EventIsOver = "Sự kiện đã kết thúc";
    public const string ChainEvent = "Đua chuỗi Tài Xỉu";
    public const string ChainRule1 = "Chuỗi thắng hoặc thua dài nhất trong ngày được xếp hạng";
    public const string ChainRule2 = "Ván hòa hoặc hoàn hết cược không tính vào chuỗi";
    public const string JackpotEvent = "Nổ hũ nhận đèn thần";
    public const string JackpotRule = "Ai nổ hũ trong Thần Đèn đều có tên trên bảng vàng của sự kiện";
    public const string JackpotNote = "Hũ nào cũng tính, mức cược càng cao thì hũ càng lớn";
    public const string LastMonthsEvent = "Đêm thùng phá sảnh";
    public const string LastMonthsRule = "Ai nổ hũ trong Mini Poker đều có tên trên bảng vàng của sự kiện";
    public const string Festival = "Đêm hội hoa đăng";
    public const string FestivalRule = "Cứ {0:N} xu đặt cược ở bất kỳ trò chơi nào, bạn được 1 điểm";
    public const string FestivalRule2 = "Mỗi ngày một bảng xếp hạng mới, tính từ nửa đêm";

    public const string BetsClosed = "Hết thời gian đặt cửa";
    public const string NoSuchSide = "Cửa đăt không hợp lệ";
    public const string BadStake = "Giá trị đặt cửa không hợp lệ";
    public const string TableGreeting = "Chào mừng bạn đến bàn chơi! Nói chuyện vui vẻ nhé.";
    public const string BothSides = "Bạn không thể đặt 2 cửa 1 lúc";

    public const string NotEnoughHuntingCoins = "Bạn không đủ xu để bắn. Hãy đổi thêm xu vào trò chơi nhé!";
    public const string TooPoorForRoom = "Bạn cần có ít nhất {0:N} xu trong trò chơi để vào phòng này.";
    public const string NoFishTurns = "Bạn đã hết lượt. Hãy săn thêm cá để có lượt mới nhé!";
    public const string HuntIn = "Bắn cá phòng {0}";
    public const string JackpotIn = "Nổ hũ {0}";
    public const string QuestFor = "Nhiệm vụ {0}";
    public const string LuckyWheel = "Vòng quay may mắn";
    public const string LuckyEnvelope = "Bao lì xì";
    public const string TreasureChest = "Rương báu";
    public const string FishBattle = "Trận săn cá";
    public const string OnlineGift = "Quà trực tuyến";
    public static readonly IReadOnlyList<string> FishRooms = ["", "Long Nữ", "Long Tướng", "Long Thần"];
    public const string TurnNotUsed = "Bạn đã rời phòng nên lượt này chưa được dùng.";
    public const string GiftNotReady = "Chưa đến giờ nhận quà. Bạn chờ thêm chút nhé!";
    public const string GreatCatch = "{0} vừa săn cá lớn, nhận {1:N} xu!";
    public const string HuntersJackpot = "Chúc mừng {0} vừa nổ hũ {1:N} xu!";
    public const string CoinsToHunt = "Đổi xu vào {0}";
    public const string CoinsFromHunt = "Đổi xu từ {0} về ví";
    public const string HuntersGreeting = "Chào mừng bạn ra khơi! Nói chuyện vui vẻ nhé.";
    public const string HuntingNews = "Chúc bạn một buổi săn cá thật vui!";
    public const string DragonNight = "Đêm Săn Rồng";
    public const string DragonHours = "Mỗi ngày 12:00–14:00 và 20:00–22:00.";
    public const string DragonAwards = "Xu thưởng vào thẳng số dư bắn cá.";
    public static readonly IReadOnlyList<string> DragonNightRules =
    [
        "1. Vào phòng Long Nữ, Long Tướng hoặc Long Thần trong khung giờ sự kiện.",
        "2. Mỗi con cá bắt được cộng điểm theo hệ số của nó.",
        "3. Mười người nhiều điểm nhất mỗi phòng nhận thưởng vào cuối ngày.",
    ];

    public const string DragonAward = "Bạn đạt hạng {0} phòng {1} trong Đêm Săn Rồng!";
    public static readonly IReadOnlyList<string> HouseFishers = ["Bot Chài", "Bot Lưới", "Bot Câu", "Bot Vó"];

    public const string UnknownCard = "Nhà mạng này không có thẻ mệnh giá như vậy.";
    public const string WrongCard = "Thẻ không đúng. Thẻ luyện tập có mã {0}, còn số sê-ri thì tùy bạn.";
    public const string UsedCard = "Thẻ này đã được nạp rồi.";
    public const string CardTaken = "Nạp thẻ thành công! Bạn nhận được {0:N} xu.";
    public const string CardBeingChecked = "Thẻ đang được kiểm tra. Bạn sẽ nhận xu sau ít giây.";
    public const string NotEnoughForCard = "Ví của bạn không đủ xu để đổi thẻ này.";
    public const string CardBought = "Đổi thẻ thành công! Thẻ đã nằm trong hộp thư của bạn.";
    public const string CardMailHeader = "Thẻ {0} {1:N} Vnđ của bạn";
    public const string CardMail =
        "Số sê-ri: {0}. Mã thẻ: {1}. Đây là thẻ luyện tập, bạn có thể nạp lại trong cửa hàng.";
    public const string PackFromStore = "Mua gói xu";
    public const string PackTaken = "Mua gói xu thành công! Bạn nhận được {0:N} xu.";
    public const string BadReceipt = "Biên lai mua gói xu này không đúng.";

    public const string PackBought = "Mua xu bằng tin nhắn";
    public const string PackPaid = "Nhà mạng đã nhận tin nhắn của bạn. Bạn nhận được {0:N} xu.";
    public const string TooManyOrders = "Các gói bạn vừa mua vẫn chờ tin nhắn. Bạn đợi một chút nhé!";

    public const string NoSuchReceiver = "Không tìm thấy người nhận này. Bạn kiểm tra lại tên nhé!";
    public const string NotEnoughToSend = "Ví của bạn không đủ xu để chuyển.";
    public const string TransferNotChecked = "Giao dịch này đã hết hạn. Bạn bấm Chuyển xu lại nhé!";
    public const string TransferDone = "Bạn đã chuyển {0:N} xu cho {1}.";
    public const string CoinsCameHeader = "Bạn vừa nhận được xu";
    public const string CoinsCameMail = "{0} đã chuyển cho bạn {1:N} xu. Nội dung: {2}";
    public const string AgentWords = "Nhận chuyển xu từ 8 giờ đến 22 giờ mỗi ngày. Gọi {0}, hoặc đến {1} gặp chúng tôi.";
    public const string AgentMailHeader = "Đại lý đã nhận xu";
    public const string AgentMail = "Cảm ơn bạn! Đại lý đã nhận {0:N} xu của bạn.";

    public const string Code = "Mã OTP của bạn là {0}. Máy chủ luyện tập không gửi tin nhắn nên báo mã tại đây.";
}
