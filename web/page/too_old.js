// Tells the player when the browser can't run the game, before anything is downloaded. This file itself must run in old
// browsers.
(function() {
  // The smallest program that catches an exception.
  var program = [0, 97, 115, 109, 1, 0, 0, 0, 1, 4, 1, 96, 0, 0, 3, 2, 1, 0, 10, 8, 1, 6, 0, 6, 64, 25, 11, 11];
  if (window.WebAssembly && WebAssembly.validate(new Uint8Array(program)) &&
      document.createElement('canvas').getContext('webgl2')) return;
  var words = {
    ar: 'لا يستطيع هذا المتصفح عرض Quillfire. حدّثه أو جرّب متصفحًا آخر.',
    bg: 'Този браузър не може да покаже Quillfire. Обнови го или опитай друг.',
    de: 'Dieser Browser kann Quillfire nicht zeigen. Aktualisiere ihn oder nimm einen anderen.',
    en: 'This browser can’t show Quillfire. Update it, or try another one.',
    es: 'Este navegador no puede mostrar Quillfire. Actualízalo o prueba con otro.',
    fa: 'این مرورگر نمی‌تونه Quillfire رو نشون بده. به‌روزش کن یا یه مرورگر دیگه رو امتحان کن.',
    fi: 'Tämä selain ei pysty näyttämään Quillfirea. Päivitä se tai kokeile toista.',
    fr: 'Ce navigateur ne peut pas afficher Quillfire. Mets-le à jour ou essaies-en un autre.',
    it: 'Questo browser non può mostrare Quillfire. Aggiornalo o provane un altro.',
    ja: 'このブラウザでは Quillfire を表示できないよ。アップデートするか、別のブラウザをためしてね。',
    ko: '이 브라우저에서는 Quillfire를 볼 수 없어. 업데이트하거나 다른 브라우저를 써 봐.',
    nl: 'Deze browser kan Quillfire niet tonen. Werk hem bij of probeer een andere.',
    pt: 'Este navegador não consegue mostrar o Quillfire. Atualiza-o ou experimenta outro.',
    ru: 'Этот браузер не может показать Quillfire. Обнови его или попробуй другой.',
    tr: 'Bu tarayıcı Quillfire’ı gösteremiyor. Güncelle ya da başka birini dene.',
    uk: 'Цей браузер не може показати Quillfire. Онови його або спробуй інший.',
    zh: '此浏览器无法显示 Quillfire。请更新它，或换一个浏览器。'
  };
  var text = document.createElement('p');
  text.id = 'too-old';
  text.dir = 'auto';
  text.textContent = words[(navigator.language || '').slice(0, 2)] || words.en;
  document.body.appendChild(text);
  window.stop();
  var icon = document.createElement('img');  // only now, since stop() also ends the download of pictures
  icon.src = 'icon.png';
  text.insertBefore(icon, text.firstChild);
})();
