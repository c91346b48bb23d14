// What the mails about an account say, in every language of the game.

type Posta = readonly [baslik: string, govde: string];
interface Yazilar {
  /** The title of a mail with a code, and what stands below the code. */
  kod: Posta;
  /** What a code is for stands above it. */
  adres: string;
  sifre: string;
  ikinciSifre: string;
  hesapVar: Posta;
  /** What has changed, "#" for the player's number. */
  yeniSifre: Posta;
  yeniEposta: Posta;
}

const YAZILAR: Record<string, Yazilar> = {
  tr: {
    kod: ["Brenvald onay kodun", "Kod 15 dakika geçerli. Kimseyle paylaşma."],
    adres: "Bu e-posta adresini kalene bağlamak için şu kodu oyuna yaz:",
    sifre: "Yeni şifre belirlemek için şu kodu oyuna yaz:",
    ikinciSifre: "Yeni ikinci şifre belirlemek için şu kodu oyuna yaz:",
    hesapVar: [
      "Brenvald’da bir hesabın var",
      "Bu adresle kayıtlı bir kalen var. Oyunda “Hesabım var” düğmesine dokunup gir.",
    ],
    yeniSifre: [
      "Hesabının şifresi değişti",
      "Brenvald’daki hesabının şifresi değişti (oyuncu no #). Sen yapmadıysan yönetime yaz.",
    ],
    yeniEposta: [
      "Hesabının e-posta adresi değişti",
      "Brenvald’daki hesabının e-posta adresi değişti (oyuncu no #). Sen yapmadıysan yönetime yaz.",
    ],
  },
  en: {
    kod: ["Your Brenvald code", "The code is valid for 15 minutes. Don't share it with anyone."],
    adres: "Enter this code in the game to link this e-mail address to your castle:",
    sifre: "Enter this code in the game to set a new password:",
    ikinciSifre: "Enter this code in the game to set a new second password:",
    hesapVar: [
      "You have a Brenvald account",
      "A castle is registered with this address. Tap “I have an account” in the game and log in.",
    ],
    yeniSifre: [
      "The password of your account has changed",
      "The password of your Brenvald account has changed (player no. #). If it wasn't you, contact our team.",
    ],
    yeniEposta: [
      "The e-mail address of your account has changed",
      "The e-mail address of your Brenvald account has changed (player no. #). If it wasn't you, contact our team.",
    ],
  },
  de: {
    kod: ["Dein Brenvald-Code", "Der Code gilt 15 Minuten. Gib ihn an niemanden weiter."],
    adres: "Gib diesen Code im Spiel ein, um diese E-Mail-Adresse mit deiner Burg zu verknüpfen:",
    sifre: "Gib diesen Code im Spiel ein, um ein neues Passwort festzulegen:",
    ikinciSifre: "Gib diesen Code im Spiel ein, um ein neues zweites Passwort festzulegen:",
    hesapVar: [
      "Du hast ein Konto bei Brenvald",
      "Mit dieser Adresse ist schon eine Burg registriert. Tippe im Spiel auf „Ich habe ein Konto“ und melde dich an.",
    ],
    yeniSifre: [
      "Das Passwort deines Kontos wurde geändert",
      "Das Passwort deines Brenvald-Kontos wurde geändert (Spieler-Nr. #). Warst du das nicht, schreib uns.",
    ],
    yeniEposta: [
      "Die E-Mail-Adresse deines Kontos wurde geändert",
      "Die E-Mail-Adresse deines Brenvald-Kontos wurde geändert (Spieler-Nr. #). Warst du das nicht, schreib uns.",
    ],
  },
  es: {
    kod: ["Tu código de Brenvald", "El código vale 15 minutos. No lo compartas con nadie."],
    adres: "Escribe este código en el juego para vincular este correo a tu castillo:",
    sifre: "Escribe este código en el juego para crear una nueva contraseña:",
    ikinciSifre: "Escribe este código en el juego para crear una nueva segunda contraseña:",
    hesapVar: [
      "Tienes una cuenta en Brenvald",
      "Ya tienes un castillo con esta dirección. En el juego, toca «Ya tengo cuenta» y entra.",
    ],
    yeniSifre: [
      "Ha cambiado la contraseña de tu cuenta",
      "Ha cambiado la contraseña de tu cuenta de Brenvald (jugador n.º #). Si no has sido tú, escribe a la administración.",
    ],
    yeniEposta: [
      "Ha cambiado el correo de tu cuenta",
      "Ha cambiado el correo de tu cuenta de Brenvald (jugador n.º #). Si no has sido tú, escribe a la administración.",
    ],
  },
  fr: {
    kod: ["Ton code Brenvald", "Le code est valable 15 minutes. Ne le donne à personne."],
    adres: "Entre ce code dans le jeu pour lier cette adresse e-mail à ton château :",
    sifre: "Entre ce code dans le jeu pour choisir un nouveau mot de passe :",
    ikinciSifre: "Entre ce code dans le jeu pour choisir un nouveau second mot de passe :",
    hesapVar: [
      "Tu as un compte Brenvald",
      "Un château est déjà inscrit à cette adresse. Dans le jeu, touche « J'ai un compte » et connecte-toi.",
    ],
    yeniSifre: [
      "Le mot de passe de ton compte a changé",
      "Le mot de passe de ton compte Brenvald a changé (joueur n° #). Si ce n'est pas toi, écris à notre équipe.",
    ],
    yeniEposta: [
      "L'adresse e-mail de ton compte a changé",
      "L'adresse e-mail de ton compte Brenvald a changé (joueur n° #). Si ce n'est pas toi, écris à notre équipe.",
    ],
  },
  ru: {
    kod: ["Твой код для Бренвальды", "Код действует 15 минут. Никому его не сообщай."],
    adres: "Введи этот код в игре, чтобы привязать этот адрес эл. почты к своему замку:",
    sifre: "Введи этот код в игре, чтобы задать новый пароль:",
    ikinciSifre: "Введи этот код в игре, чтобы задать новый второй пароль:",
    hesapVar: [
      "У тебя есть аккаунт в Бренвальде",
      "С этим адресом уже зарегистрирован замок. В игре нажми «У меня есть аккаунт» и войди.",
    ],
    yeniSifre: [
      "Пароль твоего аккаунта изменён",
      "Пароль твоего аккаунта в Бренвальде изменён (игрок № #). Если это не ты, напиши администрации.",
    ],
    yeniEposta: [
      "Адрес эл. почты твоего аккаунта изменён",
      "Адрес эл. почты твоего аккаунта в Бренвальде изменён (игрок № #). Если это не ты, напиши администрации.",
    ],
  },
  ar: {
    kod: ["رمز تأكيد برينفالد", "الرمز صالح 15 دقيقة. لا تعطه لأحد."],
    adres: "اكتب هذا الرمز في اللعبة لربط هذا البريد الإلكتروني بقلعتك:",
    sifre: "اكتب هذا الرمز في اللعبة لتعيين كلمة مرور جديدة:",
    ikinciSifre: "اكتب هذا الرمز في اللعبة لتعيين كلمة مرور ثانية جديدة:",
    hesapVar: ["لديك حساب في برينفالد", "لك قلعة مسجلة بهذا العنوان. المس «لدي حساب» في اللعبة وسجّل الدخول."],
    yeniSifre: [
      "تغيرت كلمة مرور حسابك",
      "تغيرت كلمة مرور حسابك في برينفالد (لاعب رقم #). إن لم تفعل ذلك بنفسك فاكتب إلى الإدارة.",
    ],
    yeniEposta: [
      "تغير البريد الإلكتروني لحسابك",
      "تغير البريد الإلكتروني لحسابك في برينفالد (لاعب رقم #). إن لم تفعل ذلك بنفسك فاكتب إلى الإدارة.",
    ],
  },
  hi: {
    kod: ["आपका ब्रेनवाल्ड पुष्टि कोड", "कोड 15 मिनट तक मान्य है। इसे किसी को न बताएँ।"],
    adres: "इस ई-मेल पते को अपने किले से जोड़ने के लिए गेम में यह कोड लिखें:",
    sifre: "नया पासवर्ड बनाने के लिए गेम में यह कोड लिखें:",
    ikinciSifre: "नया दूसरा पासवर्ड बनाने के लिए गेम में यह कोड लिखें:",
    hesapVar: ["ब्रेनवाल्ड में आपका एक खाता है", "इस पते से एक किला पंजीकृत है। गेम में “मेरा खाता है” बटन दबाएँ और लॉगिन करें।"],
    yeniSifre: [
      "आपके खाते का पासवर्ड बदला गया",
      "ब्रेनवाल्ड में आपके खाते का पासवर्ड बदला गया (खिलाड़ी नं #)। अगर यह आपने नहीं किया तो प्रबंधन को लिखें।",
    ],
    yeniEposta: [
      "आपके खाते का ई-मेल पता बदला गया",
      "ब्रेनवाल्ड में आपके खाते का ई-मेल पता बदला गया (खिलाड़ी नं #)। अगर यह आपने नहीं किया तो प्रबंधन को लिखें।",
    ],
  },
  zh: {
    kod: ["你的 Brenvald 验证码", "验证码 15 分钟内有效。请勿告诉任何人。"],
    adres: "请在游戏中输入此验证码，将此邮箱绑定到你的城堡：",
    sifre: "请在游戏中输入此验证码，设置新密码：",
    ikinciSifre: "请在游戏中输入此验证码，设置新的第二密码：",
    hesapVar: ["你有一个 Brenvald 账号", "你已用此邮箱注册过一座城堡。请在游戏中点击“我有账号”登录。"],
    yeniSifre: ["你的账号密码已变更", "你的 Brenvald 账号的密码已变更（玩家编号 #）。若非本人操作，请联系管理方。"],
    yeniEposta: ["你的账号邮箱已变更", "你的 Brenvald 账号的邮箱已变更（玩家编号 #）。若非本人操作，请联系管理方。"],
  },
  ko: {
    kod: ["브렌발드 인증 코드", "코드는 15분간 유효합니다. 아무에게도 알려 주지 마세요."],
    adres: "이 이메일 주소를 성에 연결하려면 게임에 이 코드를 입력하세요:",
    sifre: "새 비밀번호를 설정하려면 게임에 이 코드를 입력하세요:",
    ikinciSifre: "새 2차 비밀번호를 설정하려면 게임에 이 코드를 입력하세요:",
    hesapVar: [
      "브렌발드 계정이 있습니다",
      "이 주소로 등록된 성이 있습니다. 게임에서 '계정이 있어요'를 누르고 로그인하세요.",
    ],
    yeniSifre: [
      "계정의 비밀번호가 변경되었습니다",
      "브렌발드 계정의 비밀번호가 변경되었습니다 (플레이어 번호 #). 본인이 변경하지 않았다면 운영팀에 알려 주세요.",
    ],
    yeniEposta: [
      "계정의 이메일 주소가 변경되었습니다",
      "브렌발드 계정의 이메일 주소가 변경되었습니다 (플레이어 번호 #). 본인이 변경하지 않았다면 운영팀에 알려 주세요.",
    ],
  },
  th: {
    kod: ["รหัสยืนยันเบรนวัลด์ของคุณ", "รหัสใช้ได้ 15 นาที อย่าบอกรหัสนี้กับใคร"],
    adres: "พิมพ์รหัสนี้ในเกมเพื่อผูกอีเมลนี้กับปราสาทของคุณ:",
    sifre: "พิมพ์รหัสนี้ในเกมเพื่อตั้งรหัสผ่านใหม่:",
    ikinciSifre: "พิมพ์รหัสนี้ในเกมเพื่อตั้งรหัสผ่านที่สองใหม่:",
    hesapVar: ["คุณมีบัญชีในเบรนวัลด์แล้ว", "มีปราสาทที่ลงทะเบียนด้วยอีเมลนี้แล้ว แตะปุ่ม “ฉันมีบัญชีแล้ว” ในเกมแล้วเข้าสู่ระบบ"],
    yeniSifre: ["รหัสผ่านของบัญชีคุณถูกเปลี่ยน", "รหัสผ่านของบัญชีเบรนวัลด์ของคุณถูกเปลี่ยน (ผู้เล่นหมายเลข #) หากไม่ใช่คุณ โปรดแจ้งทีมงาน"],
    yeniEposta: ["อีเมลของบัญชีคุณถูกเปลี่ยน", "อีเมลของบัญชีเบรนวัลด์ของคุณถูกเปลี่ยน (ผู้เล่นหมายเลข #) หากไม่ใช่คุณ โปรดแจ้งทีมงาน"],
  },
  ja: {
    kod: ["Brenvald確認コード", "コードは15分間有効です。誰にも教えないでください。"],
    adres: "このメールアドレスを城に連携するには、ゲームで次のコードを入力してください:",
    sifre: "新しいパスワードを設定するには、ゲームで次のコードを入力してください:",
    ikinciSifre: "新しい第二パスワードを設定するには、ゲームで次のコードを入力してください:",
    hesapVar: [
      "Brenvaldのアカウントがあります",
      "このアドレスで登録済みの城があります。ゲームで「アカウントをお持ちの方」を押してログインしてください。",
    ],
    yeniSifre: [
      "アカウントのパスワードが変更されました",
      "Brenvaldアカウントのパスワードが変更されました (プレイヤー番号 #)。心当たりがなければ運営に連絡してください。",
    ],
    yeniEposta: [
      "アカウントのメールアドレスが変更されました",
      "Brenvaldアカウントのメールアドレスが変更されました (プレイヤー番号 #)。心当たりがなければ運営に連絡してください。",
    ],
  },
  pt: {
    kod: ["Seu código do Brenvald", "O código vale 15 minutos. Não o compartilhe com ninguém."],
    adres: "Digite este código no jogo para vincular este e-mail ao seu castelo:",
    sifre: "Digite este código no jogo para criar uma nova senha:",
    ikinciSifre: "Digite este código no jogo para criar uma nova segunda senha:",
    hesapVar: [
      "Você tem uma conta no Brenvald",
      "Já existe um castelo seu com este endereço. No jogo, toque em “Já tenho conta” e entre.",
    ],
    yeniSifre: [
      "A senha da sua conta mudou",
      "A senha da sua conta Brenvald mudou (jogador nº #). Se não foi você, escreva à administração.",
    ],
    yeniEposta: [
      "O e-mail da sua conta mudou",
      "O e-mail da sua conta Brenvald mudou (jogador nº #). Se não foi você, escreva à administração.",
    ],
  },
  id: {
    kod: ["Kode Brenvald-mu", "Kode berlaku 15 menit. Jangan berikan kepada siapa pun."],
    adres: "Tulis kode ini di game untuk menghubungkan email ini dengan kastilmu:",
    sifre: "Tulis kode ini di game untuk membuat kata sandi baru:",
    ikinciSifre: "Tulis kode ini di game untuk membuat kata sandi kedua yang baru:",
    hesapVar: [
      "Kamu punya akun di Brenvald",
      "Kamu sudah punya kastil dengan alamat ini. Di game, ketuk “Saya punya akun” lalu masuk.",
    ],
    yeniSifre: [
      "Kata sandi akunmu berubah",
      "Kata sandi akun Brenvald-mu berubah (pemain no. #). Jika bukan kamu, tulis ke pengelola.",
    ],
    yeniEposta: [
      "Email akunmu berubah",
      "Email akun Brenvald-mu berubah (pemain no. #). Jika bukan kamu, tulis ke pengelola.",
    ],
  },
  vi: {
    kod: ["Mã xác nhận Brenvald", "Mã có hiệu lực 15 phút. Đừng đưa mã cho bất kỳ ai."],
    adres: "Hãy nhập mã này trong game để liên kết e-mail này với lâu đài của bạn:",
    sifre: "Hãy nhập mã này trong game để đặt mật khẩu mới:",
    ikinciSifre: "Hãy nhập mã này trong game để đặt mật khẩu thứ hai mới:",
    hesapVar: [
      "Bạn có một tài khoản Brenvald",
      "Đã có lâu đài đăng ký với địa chỉ này. Hãy chạm “Tôi có tài khoản” trong game rồi đăng nhập.",
    ],
    yeniSifre: [
      "Mật khẩu tài khoản của bạn đã thay đổi",
      "Mật khẩu tài khoản Brenvald của bạn đã thay đổi (người chơi số #). Nếu không phải bạn, hãy viết cho ban quản trị.",
    ],
    yeniEposta: [
      "Địa chỉ e-mail tài khoản của bạn đã thay đổi",
      "Địa chỉ e-mail tài khoản Brenvald của bạn đã thay đổi (người chơi số #). Nếu không phải bạn, hãy viết cho ban quản trị.",
    ],
  },
  it: {
    kod: ["Il tuo codice Brenvald", "Il codice vale 15 minuti. Non darlo a nessuno."],
    adres: "Scrivi questo codice nel gioco per collegare questa e-mail al tuo castello:",
    sifre: "Scrivi questo codice nel gioco per impostare una nuova password:",
    ikinciSifre: "Scrivi questo codice nel gioco per impostare una nuova seconda password:",
    hesapVar: [
      "Hai un account su Brenvald",
      "Con questo indirizzo hai già un castello. Nel gioco tocca «Ho un account» ed entra.",
    ],
    yeniSifre: [
      "La password del tuo account è cambiata",
      "La password del tuo account Brenvald è cambiata (giocatore n. #). Se non sei stato tu, scrivi allo staff.",
    ],
    yeniEposta: [
      "L'e-mail del tuo account è cambiata",
      "L'e-mail del tuo account Brenvald è cambiata (giocatore n. #). Se non sei stato tu, scrivi allo staff.",
    ],
  },
  pl: {
    kod: ["Twój kod Brenvald", "Kod jest ważny 15 minut. Nie podawaj go nikomu."],
    adres: "Wpisz ten kod w grze, aby powiązać ten adres e-mail ze swoim zamkiem:",
    sifre: "Wpisz ten kod w grze, aby ustawić nowe hasło:",
    ikinciSifre: "Wpisz ten kod w grze, aby ustawić nowe drugie hasło:",
    hesapVar: ["Masz konto w Brenvald", "Masz już zamek z tym adresem. W grze dotknij „Mam konto” i zaloguj się."],
    yeniSifre: [
      "Zmieniono hasło twojego konta",
      "Zmieniono hasło twojego konta Brenvald (gracz nr #). Jeśli to nie ty, napisz do administracji.",
    ],
    yeniEposta: [
      "Zmieniono e-mail twojego konta",
      "Zmieniono e-mail twojego konta Brenvald (gracz nr #). Jeśli to nie ty, napisz do administracji.",
    ],
  },
  zt: {
    kod: ["你的 Brenvald 驗證碼", "驗證碼 15 分鐘內有效。請勿告訴任何人。"],
    adres: "請在遊戲中輸入此驗證碼，將此信箱綁定到你的城堡：",
    sifre: "請在遊戲中輸入此驗證碼，設定新密碼：",
    ikinciSifre: "請在遊戲中輸入此驗證碼，設定新的第二密碼：",
    hesapVar: ["你有一個 Brenvald 帳號", "你已用此信箱註冊過一座城堡。請在遊戲中點選“我有帳號”登入。"],
    yeniSifre: ["你的帳號密碼已變更", "你的 Brenvald 帳號的密碼已變更（玩家編號 #）。若非本人操作，請聯絡管理方。"],
    yeniEposta: ["你的帳號信箱已變更", "你的 Brenvald 帳號的信箱已變更（玩家編號 #）。若非本人操作，請聯絡管理方。"],
  },
  ms: {
    kod: ["Kod Brenvald anda", "Kod sah selama 15 minit. Jangan berikan kepada sesiapa."],
    adres: "Tulis kod ini dalam permainan untuk menyambungkan e-mel ini dengan istana anda:",
    sifre: "Tulis kod ini dalam permainan untuk menetapkan kata laluan baharu:",
    ikinciSifre: "Tulis kod ini dalam permainan untuk menetapkan kata laluan kedua yang baharu:",
    hesapVar: [
      "Anda ada akaun di Brenvald",
      "Anda sudah ada istana dengan alamat ini. Dalam permainan, sentuh “Saya ada akaun” dan log masuk.",
    ],
    yeniSifre: [
      "Kata laluan akaun anda berubah",
      "Kata laluan akaun Brenvald anda berubah (pemain no. #). Jika bukan anda, tulis kepada pentadbir.",
    ],
    yeniEposta: [
      "E-mel akaun anda berubah",
      "E-mel akaun Brenvald anda berubah (pemain no. #). Jika bukan anda, tulis kepada pentadbir.",
    ],
  },
  nl: {
    kod: ["Je Brenvald-code", "De code is 15 minuten geldig. Geef hem aan niemand door."],
    adres: "Typ deze code in het spel om dit e-mailadres aan je kasteel te koppelen:",
    sifre: "Typ deze code in het spel om een nieuw wachtwoord in te stellen:",
    ikinciSifre: "Typ deze code in het spel om een nieuw tweede wachtwoord in te stellen:",
    hesapVar: [
      "Je hebt een account bij Brenvald",
      "Je hebt al een kasteel met dit adres. Tik in het spel op “Ik heb een account” en log in.",
    ],
    yeniSifre: [
      "Het wachtwoord van je account is gewijzigd",
      "Het wachtwoord van je Brenvald-account is gewijzigd (speler nr. #). Was jij dat niet, schrijf dan naar het beheer.",
    ],
    yeniEposta: [
      "Het e-mailadres van je account is gewijzigd",
      "Het e-mailadres van je Brenvald-account is gewijzigd (speler nr. #). Was jij dat niet, schrijf dan naar het beheer.",
    ],
  },
  sv: {
    kod: ["Din Brenvald-kod", "Koden gäller i 15 minuter. Ge den inte till någon."],
    adres: "Skriv den här koden i spelet för att koppla den här e-postadressen till ditt slott:",
    sifre: "Skriv den här koden i spelet för att välja ett nytt lösenord:",
    ikinciSifre: "Skriv den här koden i spelet för att välja ett nytt andra lösenord:",
    hesapVar: [
      "Du har ett konto hos Brenvald",
      "Du har redan ett slott med den här adressen. Tryck på ”Jag har ett konto” i spelet och logga in.",
    ],
    yeniSifre: [
      "Lösenordet för ditt konto har ändrats",
      "Lösenordet för ditt Brenvald-konto har ändrats (spelare nr #). Om det inte var du, skriv till spelledningen.",
    ],
    yeniEposta: [
      "E-postadressen för ditt konto har ändrats",
      "E-postadressen för ditt Brenvald-konto har ändrats (spelare nr #). Om det inte var du, skriv till spelledningen.",
    ],
  },
  uk: {
    kod: ["Код підтвердження Brenvald", "Код дійсний 15 хвилин. Нікому його не повідомляй."],
    adres: "Введи цей код у грі, щоб прив'язати цю адресу ел. пошти до свого замку:",
    sifre: "Введи цей код у грі, щоб задати новий пароль:",
    ikinciSifre: "Введи цей код у грі, щоб задати новий другий пароль:",
    hesapVar: ["У тебе є акаунт Brenvald", "З цією адресою вже є замок. Торкнися в грі «У мене є акаунт» і увійди."],
    yeniSifre: [
      "Пароль твого акаунта змінено",
      "Пароль твого акаунта Brenvald змінено (гравець № #). Якщо це не ти, напиши адміністрації.",
    ],
    yeniEposta: [
      "Адресу ел. пошти твого акаунта змінено",
      "Адресу ел. пошти твого акаунта Brenvald змінено (гравець № #). Якщо це не ти, напиши адміністрації.",
    ],
  },
  tl: {
    kod: ["Verification code ng Brenvald", "15 minuto may bisa ang code. Huwag itong ibigay kahit kanino."],
    adres: "Ilagay ang code na ito sa laro para ikonekta ang email na ito sa kastilyo mo:",
    sifre: "Ilagay ang code na ito sa laro para magtakda ng bagong password:",
    ikinciSifre: "Ilagay ang code na ito sa laro para magtakda ng bagong pangalawang password:",
    hesapVar: [
      "May Brenvald account ka",
      "May kastilyong nakarehistro sa address na ito. I-tap ang “May account ako” sa laro at mag-log in.",
    ],
    yeniSifre: [
      "Nagbago ang password ng account mo",
      "Nagbago ang password ng Brenvald account mo (player no. #). Kung hindi ikaw ang gumawa nito, sumulat sa staff.",
    ],
    yeniEposta: [
      "Nagbago ang email ng account mo",
      "Nagbago ang email ng Brenvald account mo (player no. #). Kung hindi ikaw ang gumawa nito, sumulat sa staff.",
    ],
  },
};

/** In Turkish where nobody knows the language, or the game has none of that name. */
export const epostaYazilari = (dil = "tr"): Yazilar => YAZILAR[Object.hasOwn(YAZILAR, dil) ? dil : "tr"]!;
